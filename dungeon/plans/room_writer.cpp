/*
 * Turns a room's entry, its drawn plan and its region's legend into the JSON of a template.
 * WriteRoom gathers these, replaces letters that mean plain floor, and lets a RoomWriter build the
 * colliders, mouths, spawn points, waves and pieces. The writer collects child objects and the
 * fields of the room's component side by side, and the fields refer to the children by their path.
 * Dressing is then laid over the result and the entry over both, so what the entry says wins.
 */
#include "dungeon/plans/room_writer.h"

#include "actors/basic_obj.h"
#include "dungeon/dungeon_room.h"
#include "dungeon/plans/dressing.h"
#include "dungeon/plans/ground_pieces.h"
#include "dungeon/plans/room_plan.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/scene_object.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <numeric>
#include <optional>

using engine::Catalogue;
using engine::Json;
using engine::Vec2;

// A parent's JSON is already joined with that of its own parent when it is loaded, so one step
// here covers a chain of any length. It is copied before the region's own members are laid over
// it, which leaves the parent as it was.
RoomRegion::RoomRegion(const Json& json) {
    Json whole;
    if (json.contains("parent"))
        whole = *Catalogue::Get().Load<RoomRegion>(json["parent"].get<std::string>()).m_json;
    LayOver(whole, json);
    m_json = std::make_shared<Json>(std::move(whole));
}

// A missing member throws instead of reading as null.
const Json& RoomRegion::operator[](const char* member) const { return m_json->at(member); }

Json JsonOf(Vec2 place) { return {place.x, place.y}; }

// Objects are joined member by member: {"a": {"x": 1, "y": 2}} under {"a": {"y": 3}} becomes {"a":
// {"x": 1, "y": 3}}. Arrays are replaced whole. A null above replaces as well, which is how an
// entry turns a letter of its region into plain floor.
void LayOver(Json& below, const Json& above) {
    if (!below.is_object() || !above.is_object())
        below = above;
    else
        for (const auto& [name, value] : above.items()) LayOver(below[name], value);
}

namespace {

// Keeps references to the entry, the plan and the legend, so these must outlive it. One writer
// serves for one call of Write, which moves the collected children out.
class RoomWriter {
public:
    RoomWriter(const std::string& key, const Json& entry, const RoomPlan& plan, const Json& legend)
        : m_entry(entry), m_plan(plan), m_legend(legend),
          m_firstTurn(std::accumulate(key.begin(), key.end(), size_t(0))) {}

    Json Write() {
        WriteFloor();
        WriteWalls();
        WriteMouths();
        WriteSpawnPoints();
        WriteWaves();
        WriteLetters();
        m_children["Scenery"]["active"] = false;
        m_fields["m_air"] = {"Scenery"};
        m_children["Interactives"] = Json::object();
        m_fields["AllInteractObjParent"] = "Interactives";
        // The fields go under the class that the entry or its parent uses, so that they join the
        // fields given there when the entry is laid over this.
        return {{"components", {{"NavRoom", Json::object()}, {ClassOfTheRoom(), m_fields}}},
                {"children", std::move(m_children)}};
    }

private:
    using Area = RoomPlan::Area;
    using Cell = RoomPlan::Cell;
    using Mouth = RoomPlan::Mouth;

    static constexpr int k_thickness = 2; // of the walls beyond the outline
    static constexpr float k_tunnel = 2;  // how deep a mouth leads into its wall

    static Json Box(const char* layer, const Area& area, float depth, bool isTrigger) {
        const Json box = {{"m_size", {area.size.x, area.size.y, depth}},
                          {"m_isTrigger", isTrigger}};
        return {{"layer", layer},
                {"position", JsonOf(area.middle)},
                {"components", {{"BoxCollider", box}}}};
    }
    static Json Floor(const Area& area) { return Box("NavWalkable", area, 1, true); }
    // Stops bodies only: a weapon is carried above the feet, and must fire along a wall's face.
    static Json Foot(const Area& area) { return Box("Obstacle", area, 4, false); }
    // The same box as a foot. The tag is what sets it apart.
    static Json Wall(const Area& area) {
        Json wall = Foot(area);
        wall["tag"] = "TerrainObs";
        return wall;
    }
    static Json Point(Vec2 place) { return {{"position", JsonOf(place)}}; }

    // Under a name with the next number. Gives the way to it.
    std::string Add(const std::string& group, std::string_view name, Json object) {
        // The number counts the whole group, not the name: two feet and then a wall become "Foot
        // 1", "Foot 2" and "Wall 3". A group that does not exist yet is null and has size 0, so it
        // begins with 1.
        Json& members = m_children[group]["children"];
        const std::string numbered = fmt::format("{} {}", name, members.size() + 1);
        members[numbered] = std::move(object);
        return fmt::format("{}/{}", group, numbered);
    }

    // The entry's own components come before those of the parent. One set to null does not count,
    // since it stands for no component once the entry is laid over the room. Names that belong to
    // no known class are passed over.
    std::string ClassOfTheRoom() const {
        const Json components = m_entry.value("components", Json::object());
        for (const auto& [name, fields] : components.items())
            if (const auto* info = engine::FindClass(name);
                info && info->IsA(engine::ClassOf<DungeonRoom>()) && !fields.is_null())
                return name;
        if (m_entry.contains("parent"))
            if (const auto* room = Catalogue::Get()
                                       .LoadTemplate(m_entry["parent"].get<std::string>())
                                       .Find<DungeonRoom>())
                return std::string(room->Class().name);
        throw std::runtime_error("neither it nor its parent has a room among its components");
    }

    void WriteFloor() {
        const auto isFloor = [&](Cell cell) { return m_plan.IsFloor(cell); };
        for (const Area& area : m_plan.Merged(isFloor)) Add("NavMeshGroup", "Floor", Floor(area));
    }

    // A cell counts by its middle. Such cells are left out of the fixed walls, because the mouth
    // brings a wall of its own that can give way to an opening; a fixed wall there would block the
    // way for good.
    bool IsInTunnel(Cell cell) const {
        return std::ranges::any_of(m_plan.Mouths(), [&](const Mouth& mouth) {
            const Area tunnel = mouth.Between(0, k_tunnel);
            const Vec2 way = m_plan.PlaceOf(cell) - tunnel.middle;
            return std::abs(way.x) < tunnel.size.x / 2 && std::abs(way.y) < tunnel.size.y / 2;
        });
    }

    void WriteWalls() {
        const auto isFace = [&](Cell cell) { return m_plan.IsFace(cell); };
        const auto isWall = [&](Cell cell) {
            return m_plan.IsWall(cell) && !isFace(cell) && !IsInTunnel(cell);
        };
        // Faces get a foot and are kept out of the walls below, so that no cell gets both boxes.
        for (const Area& area : m_plan.Merged(isFace)) Add("Walls", "Foot", Foot(area));
        for (const Area& area : m_plan.Merged(isWall, k_thickness))
            Add("Walls", "Wall", Wall(area));
    }

    void WriteMouths() {
        static constexpr float k_beforeTheExit = 0.8f; // the door stands here

        for (const Mouth& mouth : m_plan.Mouths()) {
            // Without a place, its areas are measured from the mouth itself. They become children
            // of an object that already stands at the mouth, and would be shifted twice otherwise.
            const Mouth local{mouth.side, {}, mouth.outward};
            std::string direction = mouth.side;
            for (char& letter : direction) letter = char(std::toupper(letter));
            const Json area = {{"m_AreaDir", direction}};

            Json shut = Point(mouth.place);
            shut["components"]["ChangableRoomArea"] = area;
            // The upper mouth continues the face of its wall: depth 0 to 1 is a foot, and 1 to 2 a
            // wall. At the other mouths the wall fills the whole depth from 0 to 2.
            const float foot = mouth.outward.y > 0 ? 1 : 0;
            if (foot > 0) shut["children"]["Foot"] = Foot(local.Between(0, foot));
            shut["children"]["Wall"] = Wall(local.Between(foot, k_tunnel));

            Json open = Point(mouth.place);
            // A mouth starts shut, so the opening sleeps beside the wall that stands in the same
            // place.
            open["active"] = false;
            open["components"]["RoomNewArea"] = area;
            // These name the children "Exit" and "Arrival" that are added below, so the names must
            // agree.
            open["components"]["RoomNewArea"].update(
                {{"ExitTriggerArea", "Exit"}, {"PosForEnterRoom", "Arrival"}});
            Json exit = Box("Interactive", local.Between(k_beforeTheExit, k_tunnel), 1, true);
            exit["components"]["RoomExitTriggerArea"] = Json::object();
            // The arrival lies against the outward direction, and so inside the room.
            open["children"] = {{"Floor", Floor(local.Between(0, k_tunnel))},
                                {"Exit", exit},
                                {"Arrival", Point(-mouth.outward * k_arrivalDepth)}};

            m_children["WallAreas"]["children"][mouth.side] = shut;
            m_children["Openings"]["children"][mouth.side] = open;
            m_children["Doors"]["children"][mouth.side] = Point(mouth.place);
        }
        // A plan may have no mouths. Then there is no lower one to arrive by, and these fields are
        // left to the parent or the entry.
        if (m_plan.Mouths().empty()) return;
        // Relies on the mouths standing in the order of DirOfDoor.
        const Mouth& lower = m_plan.Mouths()[size_t(DirOfDoor::Down)];
        m_children["Arrival"] = Point(lower.place + Vec2{0, k_arrivalDepth});
        m_fields.update({{"m_arrivalPlace", "Arrival"},
                         {"DoorOriAreaParent", "WallAreas"},
                         {"DoorNewAreaParent", "Openings"},
                         {"DoorTransParent", "Doors"}});
    }

    void WriteSpawnPoints() {
        // Made even when the plan has no spawn points, so that the field below has an object to
        // refer to.
        m_children["SpawnPoints"]["children"] = Json::object();
        for (const Cell cell : m_plan.Find(RoomPlan::k_spawnPoint))
            Add("SpawnPoints", "Point", Point(m_plan.PlaceOf(cell)));
        m_fields["SpawnPosGroup"] = "SpawnPoints";
    }

    // A room fights the waves of the present level alone, so each of its own stands there for all.
    void WriteWaves() {
        // Two waves in the entry become eight objects: both for Lv1, then both for Lv2, and so on,
        // which keeps their order within a level. Without waves of its own the room's
        // ExternalWaveSetting is not touched.
        for (const char* level : {"Lv1", "Lv2", "Lv3", "Lv4"})
            for (const Json& key : m_entry.value("waves", Json::array())) {
                const Json wave = {{"SpawnSpecificWaveEnemy", {{"NeedOfCurWaveLv", level}}}};
                m_fields["SpawnSpecWaveEActList"].push_back(
                    Add("Waves", "Wave", {{"parent", key}, {"components", wave}}));
                m_fields["ExternalWaveSetting"] = false;
            }
    }

    void WriteLetters() {
        static constexpr char k_known[] = {RoomPlan::k_wall, RoomPlan::k_floor, RoomPlan::k_mouth,
                                           RoomPlan::k_spawnPoint};
        // Made before any letter is read, because the lists refer to it even if the plan has no
        // pieces.
        m_children["Pieces"] = Json::object();
        ListChildrenOf("Pieces");

        for (const char letter : m_plan.Letters()) {
            if (std::ranges::count(k_known, letter)) continue;
            const auto meaning = m_legend.find(std::string(1, letter));
            // Letters with a null meaning were made floor before the writer got the plan, so what
            // is missing here has no entry in the legend at all.
            if (meaning == m_legend.end())
                throw std::runtime_error(fmt::format("nobody tells what '{}' is", letter));
            if (IsGroundPiece(letter))
                WriteGround(letter, *meaning);
            else
                WriteLetter(letter, *meaning);
        }
    }

    // Each of the room's lists takes those children that are of its kind.
    void ListChildrenOf(const std::string& parent) {
        for (const char* list :
             {"OriSortObjParentGroup", "OriAnimedGizParentGroup", "TrapParentGroup"})
            m_fields[list].push_back(parent);
    }

    // One that only holds others, such as a group of traps, has the room look at those.
    std::string AddPiece(const std::string& group, const std::string& name, const Json& piece) {
        m_children[group]["children"][name] = piece;
        const std::string way = group + "/" + name;
        if (group == "Pieces" && piece.contains("parent")) {
            const auto& source = Catalogue::Get().LoadTemplate(piece["parent"].get<std::string>());
            // The lists look for pieces among the children of the objects they name. If the
            // template's root is no BasicObj but something below it is, the piece itself is listed
            // as one more parent, by a path such as "Pieces/T 1".
            if (!source.Find<BasicObj>() && source.FindOnChildren<BasicObj>()) ListChildrenOf(way);
        }
        return way;
    }

    void WriteGround(char letter, const Json& key) {
        int number = 0;
        for (const Area& area :
             m_plan.Merged([&](Cell cell) { return m_plan.At(cell) == letter; })) {
            // One piece is spread over a whole rectangle of the letter, where other letters get a
            // piece per spot.
            Json piece = SpreadOver(area, letter);
            piece["parent"] = key;
            AddPiece("Pieces", fmt::format("{} {}", letter, ++number), piece);
        }
    }

    struct Spot {
        Vec2 place;
        Json parent;
    };

    // A single template is used as it is; a list is gone through in a circle. The key "Yard" sums
    // to 400, so with three templates its first piece takes index 400 % 3 = 1, and the next ones 2
    // and 0.
    Json InTurn(const Json& parents, size_t number) const {
        if (!parents.is_array()) return parents;
        if (parents.empty()) throw std::runtime_error("a letter's list of templates is empty");
        return parents[(m_firstTurn + number) % parents.size()];
    }

    // Neighbours become one piece where one of the joined shapes fits; the first shape goes first.
    std::vector<Spot> SpotsOf(char letter, const Json& piece) const {
        Json shapes = piece.value("joined", Json::array());
        // A shape of one cell comes last and takes whatever the joined ones left, so no cell of
        // the letter stays without a piece.
        shapes.push_back({{"cells", {1, 1}}, {"parent", piece.value("parent", Json())}});

        std::vector<Cell> free = m_plan.Find(letter);
        std::vector<Spot> spots;
        for (const Json& shape : shapes) {
            const int columns = shape.at("cells").at(0), rows = shape.at("cells").at(1);
            // Counted anew for each shape, so that each goes through its own list of templates.
            size_t number = 0;
            // Goes through a copy, since cells are erased from the list on the way.
            for (const Cell first : std::vector(free)) {
                const Cell last{first.column + columns - 1, first.row + rows - 1};
                const auto isCovered = [&](Cell cell) {
                    return cell.column >= first.column && cell.column <= last.column &&
                           cell.row >= first.row && cell.row <= last.row;
                };
                // Fits only if the whole rectangle is still free. A first cell that an earlier
                // piece took is no longer counted, so it fails here too.
                if (std::ranges::count_if(free, isCovered) != columns * rows) continue;
                std::erase_if(free, isCovered);
                spots.push_back({(m_plan.PlaceOf(first) + m_plan.PlaceOf(last)) / 2,
                                 InTurn(shape.at("parent"), number++)});
            }
        }
        return spots;
    }

    // A meaning is a template's key, a list of keys, or an object that can also name a group, a
    // field, a list, an offset and joined shapes.
    void WriteLetter(char letter, const Json& meaning) {
        Json piece = meaning.is_object() ? meaning : Json{{"parent", meaning}};
        const std::string group = piece.value("group", "Pieces");
        const std::string field = piece.value("field", ""), list = piece.value("list", "");
        const Json offset = piece.value("position", Json{0, 0});
        const std::vector<Spot> spots = SpotsOf(letter, piece);
        // These are instructions to the writer and no part of a template. They go after SpotsOf
        // has read "joined".
        for (const char* member : {"group", "field", "list", "joined"}) piece.erase(member);

        int number = 0;
        for (const auto& [place, parent] : spots) {
            if (!parent.is_null()) piece["parent"] = parent;
            piece["position"] = JsonOf(place + Vec2{offset.at(0), offset.at(1)});
            const std::string way = AddPiece(group, fmt::format("{} {}", letter, ++number), piece);
            // With several spots the field ends up with the last piece, while the list gets them
            // all.
            if (!field.empty()) m_fields[field] = way;
            if (!list.empty()) m_fields[list].push_back(way);
        }
    }

    const Json& m_entry;
    const RoomPlan& m_plan;
    const Json& m_legend;
    size_t m_firstTurn;             // so that rooms begin a list of templates at different places
    Json m_fields = Json::object(); // of the room's component
    Json m_children = Json::object();
};

std::string LettersForPlainFloor(const Json& legend) {
    std::string letters;
    for (const auto& [letter, meaning] : legend.items())
        if (meaning.is_null()) letters += letter;
    return letters;
}

} // namespace

Json WriteRoom(const std::string& key, const Json& entry) {
    Catalogue& content = Catalogue::Get();
    const auto& region = content.Load<RoomRegion>(entry.at("region").get<std::string>());
    std::optional<RoomPlan> own;
    if (entry.at("plan").is_array()) engine::InStep("plan", [&] { own.emplace(entry["plan"]); });
    // The reference points into the optional or into the catalogue's plan; both stay in place
    // until the room is written.
    const RoomPlan& drawn = own ? *own : content.Load<RoomPlan>(entry["plan"].get<std::string>());
    // A copy, because the region is shared by other rooms.
    Json legend = region["legend"];
    LayOver(legend, entry.value("letters", Json::object()));
    // Must come before the writer, so that such cells merge with the floor around them and leave
    // no hole.
    const RoomPlan plan = drawn.WithFloorFor(LettersForPlainFloor(legend));

    Json room = RoomWriter(key, entry, plan, legend).Write();
    LayOver(room, DressRoom(plan, region["look"], key));
    LayOver(room, entry);
    // The entry was laid over whole, and these members are input for this function, not parts of a
    // template.
    for (const char* member : {"region", "plan", "letters", "waves"}) room.erase(member);
    return room;
}

void RegisterRoomPlans() {
    using File = Catalogue::File;
    Catalogue& content = Catalogue::Get();
    content.AddKind("plan",
                    [](const File&, const Json& json) { return std::make_unique<RoomPlan>(json); });
    content.AddKind(
        "region", [](const File&, const Json& json) { return std::make_unique<RoomRegion>(json); });
    // The file's key goes along because it decides where lists of templates begin, so renaming a
    // room can change its pieces.
    content.AddTemplateKind(
        "room", [](const File& file, const Json& json) { return WriteRoom(file.key, json); });
}
