/*
 * Turns outlines on flat ground into a mesh of walkable polygons and finds places and ways on it.
 * The constructor has Recast draw floors and cliffs into a grid, cut out obstacles and a margin
 * along walls, and trace the rest into polygons, from which Detour makes its mesh. Nearest,
 * FindPath and Slide first bring their points onto that mesh with Detour::Find, under a filter of
 * allowed areas. Where nothing is walkable no query exists, and they answer with nothing, an empty
 * path or the starting point.
 */
#include "engine/navigation/nav_mesh.h"

#include <array>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>
#include <stdexcept>

namespace engine {

// The mesh follows outlines only about this closely. Half the size would mean four times as many
// cells.
static constexpr float k_cellSize = 0.2f;
static constexpr float k_halfHeight = 1; // all ground lies at height 0
// Limits the polygons along a way as well as its corners; FindPath answers with an empty path when
// a way crosses more polygons.
static constexpr int k_mostCorners = 256;

// The library stands its ground upright: our y is its z.
static std::array<float, 3> Upright(Vec2 v) { return {v.x, 0, v.y}; }
static Vec2 Flat(const float* v) { return {v[0], v[2]}; }

struct NavMesh::Detour {
    struct Free {
        void operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }
        void operator()(dtNavMeshQuery* query) const { dtFreeNavMeshQuery(query); }
    };
    std::unique_ptr<dtNavMesh, Free> mesh;
    // Points into the mesh, so it is declared after it and thereby destroyed first.
    std::unique_ptr<dtNavMeshQuery, Free> query;

    struct Spot {
        dtPolyRef polygon = 0;
        std::array<float, 3> place{};
    };
    // Detour searches a box, whose corners at reach 1 are about 1.41 away; the distance check
    // rounds it to a circle. A polygon of 0 means that nothing was found, and place is meaningless
    // then.
    Spot Find(Vec2 place, float reach, const dtQueryFilter& filter) const {
        const float around[] = {reach, k_halfHeight, reach};
        Spot spot;
        query->findNearestPoly(Upright(place).data(), around, &filter, &spot.polygon,
                               spot.place.data());
        if (Distance(Flat(spot.place.data()), place) > reach) spot.polygon = 0;
        return spot;
    }
};

static dtQueryFilter FilterFor(uint32_t areas) {
    dtQueryFilter filter;
    // A polygon passes when it shares at least one bit with these. Detour's flags have 16 bits, so
    // higher ones in areas are lost.
    filter.setIncludeFlags(uint16_t(areas));
    return filter;
}

// ---- Building

namespace {

// Recast has a free function for each of its types. Held this way, the half-built steps are also
// released when Check throws.
struct FreeRecast {
    void operator()(rcHeightfield* field) const { rcFreeHeightField(field); }
    void operator()(rcCompactHeightfield* field) const { rcFreeCompactHeightfield(field); }
    void operator()(rcContourSet* contours) const { rcFreeContourSet(contours); }
    void operator()(rcPolyMesh* mesh) const { rcFreePolyMesh(mesh); }
};
template <class T> using RecastPtr = std::unique_ptr<T, FreeRecast>;

void Check(bool worked, const char* what) {
    if (!worked) throw std::runtime_error(std::string("navigation: can't build ") + what);
}

std::vector<float> Upright(const NavMesh::Outline& outline) {
    std::vector<float> corners;
    for (Vec2 corner : outline) corners.insert(corners.end(), {corner.x, 0, corner.y});
    return corners;
}

void AddGround(rcContext& context, rcHeightfield& field, const NavMesh::Outline& outline) {
    if (outline.size() < 3) return; // scaled to nothing
    const auto corners = Upright(outline);
    std::vector<int> triangles;
    // A fan around corner 0: four corners give (0, 1, 2) and (0, 2, 3). This covers the outline
    // exactly only when it is convex.
    for (int i = 2; i < int(outline.size()); i++) triangles.insert(triangles.end(), {0, i - 1, i});
    // One area for each triangle; the early return above keeps this size from wrapping below zero.
    const std::vector<unsigned char> areas(outline.size() - 2, RC_WALKABLE_AREA);
    Check(rcRasterizeTriangles(&context, corners.data(), int(outline.size()), triangles.data(),
                               areas.data(), int(areas.size()), field),
          "the ground");
}

RecastPtr<rcPolyMesh> BuildPolygons(const NavMesh::Plan& plan) {
    rcContext context(false);
    // The bounds start at the origin, so the grid reaches from there to the outlines even when
    // these lie far away. Obstacles don't widen it, as they only take ground away.
    float least[] = {0, -k_halfHeight, 0}, most[] = {0, k_halfHeight, 0};
    for (const auto* outlines : {&plan.floors, &plan.cliffs})
        for (const auto& outline : *outlines)
            for (Vec2 corner : outline) {
                least[0] = std::min(least[0], corner.x);
                least[2] = std::min(least[2], corner.y);
                most[0] = std::max(most[0], corner.x);
                most[2] = std::max(most[2], corner.y);
            }
    int width = 0, height = 0;
    rcCalcGridSize(least, most, k_cellSize, &width, &height);

    RecastPtr<rcHeightfield> field(rcAllocHeightfield());
    Check(rcCreateHeightfield(&context, *field, width, height, least, most, k_cellSize, k_cellSize),
          "the grid");
    for (const auto& floor : plan.floors) AddGround(context, *field, floor);
    // Cliffs need ground of their own, since marking below only changes the area of cells that
    // exist already.
    for (const auto& cliff : plan.cliffs) AddGround(context, *field, cliff);

    RecastPtr<rcCompactHeightfield> ground(rcAllocCompactHeightfield());
    // Least height and climb, in cells, are as small as can be, because all ground is level.
    Check(rcBuildCompactHeightfield(&context, 1, 1, *field, *ground), "the ground");
    const auto mark = [&](const NavMesh::Outline& outline, unsigned char area) {
        rcMarkConvexPolyArea(&context, Upright(outline).data(), int(outline.size()), -k_halfHeight,
                             k_halfHeight, area, *ground);
    };
    // Recast keeps 0 for what can't be walked on, so area n is stored as RC_WALKABLE_AREA - n. The
    // constructor turns this back.
    for (const auto& cliff : plan.cliffs) mark(cliff, RC_WALKABLE_AREA - int(NavArea::Cliff));
    for (const auto& obstacle : plan.obstacles) mark(obstacle, RC_NULL_AREA);
    // Rounded up, so the margin isn't narrower than asked: 0.5 needs 2.5 cells and gets 3.
    const int wallCells = int(std::ceil(plan.wallDistance / k_cellSize));
    // Comes after the obstacles were marked, so that they get the margin too. The border between
    // floor and cliff gets none, both being walkable.
    Check(rcErodeWalkableArea(&context, wallCells, *ground), "the walls");

    // A cell covers 0.04, so lone patches below 0.32 are dropped, and regions below 16 are joined
    // to neighbours where possible.
    static constexpr int k_leastRegion = 8, k_mergedRegion = 400; // in cells
    // The regions grow along these distances, so they must be built first.
    Check(rcBuildDistanceField(&context, *ground), "the distances");
    Check(rcBuildRegions(&context, *ground, 0, k_leastRegion, k_mergedRegion), "the regions");

    static constexpr float k_simplifiedBy = 1; // cells
    RecastPtr<rcContourSet> contours(rcAllocContourSet());
    // The 0 sets no longest edge, so straight walls aren't split into pieces.
    Check(rcBuildContours(&context, *ground, k_simplifiedBy, 0, *contours), "the outlines");
    RecastPtr<rcPolyMesh> polygons(rcAllocPolyMesh());
    // Detour takes no polygons with more corners than this.
    Check(rcBuildPolyMesh(&context, *contours, DT_VERTS_PER_POLYGON, *polygons), "the polygons");
    return polygons;
}

} // namespace

NavMesh::NavMesh(Plan plan) : m_plan(std::move(plan)), m_detour(std::make_unique<Detour>()) {
    const auto polygons = BuildPolygons(m_plan);
    // dtCreateNavMeshData refuses an empty mesh, and Check would throw. Leaving here keeps query
    // null, which the searches test for.
    if (polygons->npolys == 0) return; // nobody can walk here

    for (int i = 0; i < polygons->npolys; i++) {
        polygons->areas[i] = uint8_t(RC_WALKABLE_AREA - polygons->areas[i]);
        // One bit for each area, to be matched with the mask in FilterFor; without a flag a
        // polygon would pass no filter.
        polygons->flags[i] = uint16_t(Bit(NavArea(polygons->areas[i])));
    }
    dtNavMeshCreateParams params{};
    params.verts = polygons->verts;
    params.vertCount = polygons->nverts;
    params.polys = polygons->polys;
    params.polyAreas = polygons->areas;
    params.polyFlags = polygons->flags;
    params.polyCount = polygons->npolys;
    params.nvp = polygons->nvp;
    params.walkableHeight = params.walkableClimb = k_halfHeight;
    params.walkableRadius = m_plan.wallDistance;
    std::copy_n(polygons->bmin, 3, params.bmin);
    std::copy_n(polygons->bmax, 3, params.bmax);
    params.cs = polygons->cs;
    params.ch = polygons->ch;
    params.buildBvTree = true;

    unsigned char* data = nullptr;
    int size = 0;
    Check(dtCreateNavMeshData(&params, &data, &size), "the mesh");
    m_detour->mesh.reset(dtAllocNavMesh());
    // DT_TILE_FREE_DATA hands data over to the mesh, which frees it, so it must not be freed here.
    Check(dtStatusSucceed(m_detour->mesh->init(data, size, DT_TILE_FREE_DATA)), "the mesh");

    // Nodes for one search. When they run out, findPath returns only part of the way, and FindPath
    // then gives none.
    static constexpr int k_searched = 2048; // polygons
    m_detour->query.reset(dtAllocNavMeshQuery());
    Check(dtStatusSucceed(m_detour->query->init(m_detour->mesh.get(), k_searched)), "the search");
}

// Stands here because unique_ptr can delete a Detour only where that type is complete.
NavMesh::~NavMesh() = default;

// ---- Searching

std::optional<Vec2> NavMesh::Nearest(Vec2 place, float reach, uint32_t areas) const {
    if (!m_detour->query) return {};
    const auto spot = m_detour->Find(place, reach, FilterFor(areas));
    return spot.polygon ? std::optional(Flat(spot.place.data())) : std::nullopt;
}

// An empty path means that an end is off the mesh or can't be reached. Otherwise it runs between
// the nearest spots on the mesh, which may differ from the given points by up to reach.
void NavMesh::FindPath(Vec2 from, Vec2 to, float reach, uint32_t areas,
                       std::vector<Vec2>& path) const {
    path.clear();
    if (!m_detour->query) return;
    // The query keeps its search nodes inside, so calls on one mesh must not overlap between
    // threads, although they are const.
    const dtNavMeshQuery& query = *m_detour->query;
    const dtQueryFilter filter = FilterFor(areas);
    const auto start = m_detour->Find(from, reach, filter), end = m_detour->Find(to, reach, filter);
    if (!start.polygon || !end.polygon) return;

    // Most ways are straight, and a ray is faster than a search.
    dtPolyRef polygons[k_mostCorners];
    int count = 0;
    float reached = 0, normal[3];
    query.raycast(start.polygon, start.place.data(), end.place.data(), &filter, &reached, normal,
                  polygons, &count, k_mostCorners);
    // Detour reports a huge value when the ray hits no wall. The last polygon can still be another
    // one, when the list was full or the end lies on a shared border; then the search decides.
    if (reached > 1 && count > 0 && polygons[count - 1] == end.polygon)
        return path.assign({Flat(start.place.data()), Flat(end.place.data())});

    query.findPath(start.polygon, end.polygon, start.place.data(), end.place.data(), &filter,
                   polygons, &count, k_mostCorners);
    // For an end out of reach, findPath leads to the polygon closest to it, which doesn't count as
    // a way here.
    if (count == 0 || polygons[count - 1] != end.polygon) return;

    float corners[3 * k_mostCorners];
    int found = 0;
    // The polygons form a corridor; this pulls the way through it tight, so that mainly its turns
    // remain, as three floats each.
    query.findStraightPath(start.place.data(), end.place.data(), polygons, count, corners, nullptr,
                           nullptr, &found, k_mostCorners);
    for (int i = 0; i < found; i++) path.push_back(Flat(corners + size_t(3 * i)));
}

Vec2 NavMesh::Slide(Vec2 from, Vec2 to, uint32_t areas) const {
    if (!m_detour->query) return from;
    static constexpr int k_mostVisited = 16;
    const dtQueryFilter filter = FilterFor(areas);
    // Only a cell of tolerance: whoever stands further off the mesh stays where he is.
    const auto start = m_detour->Find(from, k_cellSize, filter);
    if (!start.polygon) return from;
    float end[3];
    dtPolyRef visited[k_mostVisited];
    int count = 0;
    // Walls turn the move aside instead of ending it, so the result may lie off the line to the
    // target. The visited polygons aren't needed afterwards.
    m_detour->query->moveAlongSurface(start.polygon, start.place.data(), Upright(to).data(),
                                      &filter, end, visited, &count, k_mostVisited);
    return Flat(end);
}

} // namespace engine
