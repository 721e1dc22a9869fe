#include "dungeon/plans/dressing.h"

#include "dungeon/plans/room_plan.h"
#include "dungeon/plans/room_writer.h"
#include "engine/base/random.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

using engine::Json;
using engine::Vec2;

namespace {

// Deals every card once before any comes again.
class Deck {
public:
    Deck(const Json& cards, engine::Rng& chance) : m_cards(cards.begin(), cards.end()) {
        chance.Shuffle(m_cards);
    }
    size_t Count() const { return m_cards.size(); }
    const Json& Deal() {
        if (m_cards.empty()) throw std::runtime_error("a list of the region's look is empty");
        return m_cards[m_dealt++ % Count()];
    }

private:
    std::vector<Json> m_cards;
    size_t m_dealt = 0;
};

class Dresser {
public:
    Dresser(const RoomPlan& plan, const Json& look, const std::string& key)
        : m_plan(plan), m_look(look), m_seed(SeedOf(key)), m_chance(m_seed),
          m_bays(look.at("bays"), m_chance), m_outerBays(look.at("outerBays"), m_chance) {}

    Json Dress() {
        LayOutside();
        LayFloor();
        for (const Mouth& mouth : m_plan.Mouths()) m_apart.push_back(mouth.Between(0, k_passage));
        for (const Json& kind : m_look.at("scatter")) Scatter(kind);
        ShadeTheEdges();
        RaiseFaces();
        LayRims();
        SetPosts();
        for (const Mouth& mouth : m_plan.Mouths()) DressMouth(mouth);
        Add("Air", Placed(m_look.at("air"), {}));
        return {{"children", std::move(m_children)}};
    }

private:
    using Area = RoomPlan::Area;
    using Cell = RoomPlan::Cell;
    using Mouth = RoomPlan::Mouth;

    // Whoever walks along a side wall, or out between its posts, lies above it.
    enum Order { Ground = -20, WallTop = -18, Floor = -15, Face = -10, Side = -8, Lower = 501 };

    static constexpr int k_around = 3;            // cells beyond the plan that a wall may reach
    static constexpr Vec2 k_outside{24, 12};      // what the largest camera sees beyond the plan
    static constexpr float k_facePicture = 2.75f; // the face of 2.25 and its top
    static constexpr float k_rim = 0.625f;        // thickness of the side and lower walls
    static constexpr float k_bay = 3;
    static constexpr float k_passage = 5; // how far the way out of a mouth is seen

    static uint64_t SeedOf(const std::string& key) {
        uint64_t seed = 0;
        for (const char letter : key) seed = seed * 131 + uint8_t(letter);
        return seed;
    }

    static Json Placed(const Json& parent, Vec2 place) {
        return {{"parent", parent}, {"position", JsonOf(place)}};
    }

    // All tiles of a room are part of one pattern, wherever they are cut.
    Json Tiled(const char* picture, Vec2 pivot, Vec2 size, Order order, Vec2 along) const {
        const Vec2 start = pivot - m_plan.PlaceOf({0, 0}) + Vec2{0.5f, -0.5f};
        const bool isWall = order != Ground && order != Floor;
        const Json sprite = {{"m_picture", m_look.at(picture)},
                             {"m_order", order},
                             {"m_scenery", isWall ? "Wall" : "None"},
                             {"m_shape", "Tiled"},
                             {"m_size", JsonOf(size)},
                             {"m_tileStart", JsonOf(Vec2{start.x, -start.y} * along)}};
        return {{"position", JsonOf(pivot)}, {"components", {{"SpriteRenderer", sprite}}}};
    }

    // Whoever comes later lies above those of his order.
    void Add(std::string_view name, Json object) {
        Json& scenery = m_children["Scenery"]["children"];
        scenery[fmt::format("{} {}", name, scenery.size() + 1)] = std::move(object);
    }

    // ---- What a cell is to the eye

    // Inside the room, or hidden by the face of a wall.
    bool IsOpen(Cell cell) const {
        return m_plan.IsInside(cell) || m_plan.IsInside(cell.Below()) ||
               m_plan.IsInside(cell.Below().Below());
    }
    bool IsOpen(Cell cell, int right, int down) const {
        return IsOpen({cell.column + right, cell.row + down});
    }
    // Part of a wall that has the room on both its sides.
    bool IsEnclosed(Cell cell) const {
        const auto meetsTheRoom = [&](int step) {
            for (int far = 1; far < m_plan.Columns(); far++)
                if (IsOpen(cell, far * step, 0)) return true;
            return false;
        };
        return !IsOpen(cell) && meetsTheRoom(-1) && meetsTheRoom(1);
    }
    // The walls along that side of the room, but for its mouths.
    std::vector<Area> WallsBeside(int right, int down) const {
        return m_plan.Merged(
            [&](Cell cell) {
                return m_plan.IsWall(cell) && !IsOpen(cell) && IsOpen(cell, right, down);
            },
            k_around);
    }

    // ---- Ground

    void LayOutside() {
        const float horizon = m_plan.PlaceOf({0, 0}).y - 0.5f;
        Add("Horizon", Placed(m_look.at("horizon"), {0, horizon}));
        const Vec2 size{float(m_plan.Columns()) + 2 * k_outside.x,
                        float(m_plan.Rows()) + k_outside.y};
        if (!m_look.value("ground", Json()).is_null())
            Add("Ground", Tiled("ground", {-size.x / 2, horizon}, size, Ground, {}));
        for (const Area& area : m_plan.Merged([&](Cell cell) { return IsEnclosed(cell); }, 1))
            Add("Top", Tiled("top", area.UpperLeft(), area.size, WallTop, {1, 1}));
    }

    void LayFloor() {
        for (const Area& area : m_plan.Merged([&](Cell cell) { return m_plan.IsFloor(cell); }))
            Add("Floor", Tiled("floor", area.UpperLeft(), area.size, Floor, {1, 1}));
    }

    // The floor darkens towards the walls.
    void ShadeTheEdges() {
        static constexpr float k_depth = 1.5f, k_softEnds = 1;
        struct Edge {
            int right, down; // to the wall
            float angle;
            const char* shade;
        };
        static constexpr Edge k_edges[] = {{0, -1, 0, "Regions/Shared/FaceShade"},
                                           {-1, 0, 90, "Regions/Shared/RimShade"},
                                           {1, 0, -90, "Regions/Shared/RimShade"},
                                           {0, 1, 180, "Regions/Shared/RimShade"}};

        for (const Edge& edge : k_edges) {
            const auto isAtIt = [&](Cell cell) {
                return m_plan.IsInside(cell) &&
                       !m_plan.IsInside({cell.column + edge.right, cell.row + edge.down});
            };
            for (const Area& run : m_plan.Merged(isAtIt)) {
                Json shade =
                    Placed(edge.shade, run.middle + Vec2{float(edge.right), float(-edge.down)} / 2);
                shade["angle"] = edge.angle;
                shade["components"]["SpriteRenderer"]["m_size"] = {
                    std::max(run.size.x, run.size.y) + k_softEnds, k_depth};
                Add("Shade", shade);
            }
        }
    }

    static bool AllOf(Cell first, int columns, int rows, const auto& holds) {
        for (int row = first.row; row < first.row + rows; row++)
            for (int column = first.column; column < first.column + columns; column++)
                if (!holds(Cell{column, row})) return false;
        return true;
    }

    bool Suits(const std::string& where, Cell first, int columns, int rows) const {
        const auto isFloor = [&](Cell cell) { return m_plan.IsFloor(cell); };
        const auto isOutside = [&](Cell cell) { return !IsOpen(cell) && !IsEnclosed(cell); };
        const Cell before{first.column - 1, first.row - 1};
        if (where == "Outside") return AllOf(before, columns + 2, rows + 2, isOutside);
        if (!AllOf(first, columns, rows, isFloor)) return false;
        return where != "Edge" || !AllOf(before, columns + 2, rows + 2, isFloor);
    }

    // The upper left cell for a thing of that size. Outside, the three sides take turns.
    Cell TryPlace(const std::string& where, int columns, int rows, int turn) {
        static constexpr int k_beside = 13, k_below = 7; // what is seen from a wall

        const Cell last{m_plan.Columns() - columns, m_plan.Rows() - rows};
        if (where == "Middle") return {last.column / 2, last.row / 2};
        const Cell within{m_chance.IntThrough(0, last.column), m_chance.IntThrough(1, last.row)};
        if (where != "Outside") return within;
        if (turn % 3 == 0) return {within.column, last.row + m_chance.IntThrough(rows, k_below)};
        const int out = m_chance.IntThrough(columns, k_beside);
        return {turn % 3 == 1 ? -out : last.column + out, within.row};
    }

    // Things of one kind keep clear of each other, and so do all that stay "apart". They are fewer
    // where there is no room for them.
    void Scatter(const Json& kind) {
        static constexpr int k_triesForEach = 40;

        const std::string where = kind.value("where", "Floor");
        if (where != "Floor" && where != "Edge" && where != "Middle" && where != "Outside")
            throw std::runtime_error(fmt::format("nothing can be scattered '{}'", where));
        const int columns = kind.at("cells").at(0), rows = kind.at("cells").at(1);
        const Vec2 size{float(columns), float(rows)};
        const float hundreds = float(m_plan.Columns() * m_plan.Rows()) / 100;
        int wanted = kind.value("count", engine::RoundToInt(kind.value("per100", 0.0f) * hundreds));
        const Json& listed = kind.at(kind.contains("pictures") ? "pictures" : "templates");
        // There is one middle to a room, and rooms whose keys follow each other take turns with it.
        const bool takesTurns = where == "Middle" && !listed.empty();
        Deck variants(takesTurns ? Json::array({listed[m_seed % listed.size()]}) : listed,
                      m_chance);

        std::vector<Area> ofThisKind;
        std::vector<Area>& taken = kind.value("apart", false) ? m_apart : ofThisKind;
        for (int tries = wanted * k_triesForEach; tries > 0 && wanted > 0; tries--) {
            const Cell first = TryPlace(where, columns, rows, wanted);
            const Vec2 middle = m_plan.PlaceOf(first) + Vec2{size.x - 1, 1 - size.y} / 2;
            const auto overlaps = [&](const Area& other) {
                const Vec2 way = other.middle - middle, reach = (other.size + size) / 2;
                return std::abs(way.x) < reach.x && std::abs(way.y) < reach.y;
            };
            if (!Suits(where, first, columns, rows) || std::ranges::any_of(taken, overlaps))
                continue;
            taken.push_back({middle, size});
            Add("Thing", Strewn(kind, variants.Deal(), middle));
            wanted--;
        }
    }

    Json Strewn(const Json& kind, const Json& variant, Vec2 middle) {
        static constexpr float k_astray = 0.35f;

        Json thing = Placed(variant, middle);
        if (kind.contains("pictures")) {
            thing["parent"] = kind.value("parent", "Regions/Shared/Decal");
            thing["components"]["SpriteRenderer"]["m_picture"] = variant;
        }
        if (kind.value("aligned", false)) return thing;
        thing["position"] = JsonOf(middle + m_chance.InUnitDisc() * k_astray);
        if (m_chance.Chance(0.5f)) thing["scale"] = {-1, 1};
        return thing;
    }

    // ---- Walls

    Json PlainFace(Vec2 leftFoot, float length) const {
        return Tiled("face", leftFoot, {length, k_facePicture}, Face, {1, 0});
    }

    void RaiseFaces() {
        for (const Area& run : m_plan.Merged([&](Cell cell) { return m_plan.IsFace(cell); }))
            RaiseFace(run.middle - run.size / 2, run.size.x);
    }

    // As many bays as fit, with piers between them.
    void RaiseFace(Vec2 leftFoot, float length) {
        static constexpr float k_halfPier = 0.2f;

        const auto along = [&](float way) { return leftFoot + Vec2{way, 0}; };
        const auto cellAt = [&](float way) { return m_plan.CellAt(along(way) + Vec2{0, 0.5f}); };
        const int bays = int(length / k_bay);
        const float rest = (length - float(bays) * k_bay) / 2;

        if (rest > 0)
            for (const float way : {0.0f, length - rest}) Add("Face", PlainFace(along(way), rest));
        for (int number = 0; number < bays; number++) {
            const float way = rest + float(number) * k_bay;
            FillBay(along(way), cellAt(way + 0.5f).row == 0);
            if (number > 0)
                Add("Pier", Placed(m_look.at(number % 2 ? "lamp" : "pier"), along(way)));
        }
        const auto end = [&](float way, float outward, float bayEnd) {
            if (m_plan.IsInside(cellAt(way + outward / 2)))
                Add("Pier", Placed(m_look.at("pier"), along(way - outward * k_halfPier)));
            else if (rest > 0.5f)
                Add("Pier", Placed(m_look.at("pier"), along(bayEnd)));
        };
        end(0, -1, rest);
        end(length, 1, length - rest);
    }

    // Only the outermost wall has a view, and nothing behind it that a tree could hide. Such bays
    // are spread evenly along it, and bring their own piece of wall.
    void FillBay(Vec2 leftFoot, bool isOutermost) {
        const size_t outer = m_outerBays.Count(), all = outer + m_bays.Count();
        const bool isOuter = isOutermost && outer > 0 && ++m_outerPlaces * outer % all < outer;
        if (!isOuter) Add("Face", PlainFace(leftFoot, k_bay));
        Add("Bay", Placed((isOuter ? m_outerBays : m_bays).Deal(), leftFoot + Vec2{k_bay / 2, 0}));
    }

    // The picture is that of a wall on the right; on the left it is mirrored.
    Json SideRim(Vec2 upperEnd, float length, float outward) const {
        Json rim = Tiled("side", upperEnd, {k_rim, length}, Side, {0, 1});
        rim["scale"] = {outward, 1};
        return rim;
    }

    Json LowerRim(Vec2 leftEnd, float length) const {
        return Tiled("south", leftEnd, {length, k_rim}, Lower, {1, 0});
    }

    // The outer side of a lower wall, corners included. Where the room goes on below, the room
    // hides it.
    Json Skirt(Vec2 leftEnd, float length) const {
        static constexpr float k_height = 1.5f;
        return Tiled("skirt", leftEnd - Vec2{k_rim, k_rim}, {length + 2 * k_rim, k_height}, WallTop,
                     {1, 0});
    }

    void LayRims() {
        for (const int inward : {-1, 1})
            for (const Area& run : WallsBeside(inward, 0))
                Add("Rim", SideRim(run.middle + Vec2{float(inward), run.size.y} / 2, run.size.y,
                                   float(-inward)));
        for (const Area& run : WallsBeside(0, -1)) {
            Add("Rim", LowerRim(run.UpperLeft(), run.size.x));
            if (!IsEnclosed(m_plan.CellAt(run.middle)))
                Add("Skirt", Skirt(run.UpperLeft(), run.size.x));
        }
        // An inner wall that grows out of the upper one continues its top.
        const auto isRoot = [&](Cell cell) { return cell.row < 0 && IsEnclosed(cell); };
        for (const Area& run : m_plan.Merged(isRoot, 1))
            Add("Rim", LowerRim(run.UpperLeft() + Vec2{0, k_rim}, run.size.x));
        // One that grows out of a lower wall ends there, and that wall goes on.
        const auto isFoot = [&](Cell cell) {
            return !IsOpen(cell) && !IsEnclosed(cell) && IsEnclosed(cell.Above());
        };
        for (const Area& run : m_plan.Merged(isFoot)) {
            Add("Rim", LowerRim(run.UpperLeft(), run.size.x));
            Add("Skirt", Skirt(run.UpperLeft(), run.size.x));
        }
    }

    // Wherever two walls meet.
    void SetPosts() {
        static constexpr float k_inset = 0.5f - k_rim / 2;
        static constexpr float k_aboveTheFace = 0.08f;

        for (int row = -k_around; row < m_plan.Rows(); row++)
            for (int column = 0; column < m_plan.Columns(); column++)
                for (const auto [right, down] : {std::pair{-1, -1}, {1, -1}, {-1, 1}, {1, 1}}) {
                    const Cell cell{column, row};
                    const bool beside = IsOpen(cell, right, 0), ahead = IsOpen(cell, 0, down);
                    const bool isCorner = beside == ahead && (beside || IsOpen(cell, right, down));
                    if (IsOpen(cell) || !isCorner || (down > 0 && IsOpen(cell, 0, -1))) continue;
                    const Vec2 offset{float(right) * k_inset,
                                      down > 0 ? k_aboveTheFace - k_inset : k_inset};
                    Add("Post", Placed(m_look.at("post"), m_plan.PlaceOf(cell) + offset));
                }
    }

    // Shut it is wall like the rest, open it has the region's passage.
    void DressMouth(const Mouth& mouth) {
        static constexpr float k_width = RoomPlan::k_mouthWidth;

        const Vec2 leftEnd = mouth.place - Vec2{k_width / 2, 0};
        Json shut;
        if (mouth.outward.y > 0) {
            shut["Face"] = PlainFace(leftEnd, k_width);
            shut["Bay"] = Placed(m_look.at("blind"), mouth.place);
        } else if (mouth.outward.y < 0) {
            shut["Rim"] = LowerRim(leftEnd, k_width);
            shut["Skirt"] = Skirt(leftEnd + Vec2{k_rim, 0}, k_width - 2 * k_rim);
        } else {
            shut["Rim"] = SideRim(mouth.place + Vec2{0, k_width / 2}, k_width, mouth.outward.x);
        }
        m_children["WallAreas"]["children"][mouth.side]["children"]["Look"] = {
            {"position", JsonOf(-mouth.place)}, {"children", shut}};
        m_children["Openings"]["children"][mouth.side]["children"]["Look"] = {
            {"parent", m_look.at("passage").get<std::string>() + mouth.side}};
    }

    const RoomPlan& m_plan;
    const Json& m_look;
    uint64_t m_seed;
    engine::Rng m_chance;
    Deck m_bays, m_outerBays;
    std::vector<Area> m_apart;
    size_t m_outerPlaces = 0; // bays of the outermost wall so far
    Json m_children = Json::object();
};

} // namespace

Json DressRoom(const RoomPlan& plan, const Json& look, const std::string& key) {
    return Dresser(plan, look, key).Dress();
}
