/*
 * Turns the text of the projectile table into ProjectileModel records, found by id. ParseCSV
 * splits the text into rows, maps column names to positions and hands each row to Build, which
 * converts cells by the type of the member they fill and looks up the assets they name. The
 * ReadCell overloads do the converting and throw std::runtime_error for text that doesn't fit.
 * That exception is caught at two depths: around Build it costs one row, further out it ends the
 * load.
 */
#include "projectiles/table/projectile_data.h"

#include "engine/content/catalogue.h"
#include "engine/content/delimited_text.h"
#include "engine/content/text_asset.h"
#include "engine/fields.h"
#include "foundation/text/cells.h"
#include "foundation/text/string_util.h"

#include <charconv>
#include <ranges>

using namespace engine;
using Kelvane::StringExtensions::IsNullOrWhiteSpace;
using Kelvane::StringExtensions::ToBoolean;

namespace {

using Cells = std::vector<std::string>;
using Head = std::map<std::string, size_t, std::less<>>;

// Empty pieces between commas are kept, so "1.5,,3" has three. An empty cell has none, which makes
// it an empty list.
Cells Pieces(std::string_view cell) {
    return cell.empty() ? Cells() : Kelvane::StringUtil::Split(cell, ",");
}

// A blank cell is 0, false, or the first enumerator: never the default of what it fills.

void ReadCell(std::string_view cell, std::string& text) { text = cell; }

// Text that isn't understood counts as false and raises no error: "TRUE" is true, "yes" is false.
void ReadCell(std::string_view cell, bool& flag) { flag = ToBoolean(cell); }

bool ReadNumber(std::string_view text, float& number) {
    const auto read = ParseNumber(text);
    number = read.value_or(0);
    return read.has_value();
}

// The whole text has to be used up. For "1.5" the reading stops at the point, so the end isn't
// reached and the cell is refused instead of being cut to 1.
bool ReadNumber(std::string_view text, int& number) {
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    return error == std::errc() && end == text.end();
}

// bool is arithmetic too, but the plain overload above is preferred for it.
template <class Number>
    requires std::is_arithmetic_v<Number>
void ReadCell(std::string_view cell, Number& number) {
    number = 0;
    // Trimmed first, because from_chars accepts no leading blanks. Only text that remains after
    // that can be a fault.
    if (const auto text = Kelvane::StringUtil::Trim(cell);
        !text.empty() && !ReadNumber(text, number))
        throw std::runtime_error(fmt::format("\"{}\" is not the number that belongs here", cell));
}

// Names are compared exactly, so "heal" is refused where HEAL is meant.
template <class Enum>
    requires std::is_enum_v<Enum>
void ReadCell(std::string_view cell, Enum& value) {
    value = {};
    if (IsNullOrWhiteSpace(cell)) return;
    const auto* entry = NamesOf<Enum>().Find(cell == "NULL" ? "Null" : cell);
    if (!entry)
        throw std::runtime_error(fmt::format("\"{}\" is no {}", cell, NamesOf<Enum>().type));
    value = Enum(entry->value);
}

// Pieces beyond the third are ignored and an empty one counts as 0: "1.5,,3,4" gives (1.5, 0, 3),
// while "1,2" leaves the vector at zero.
void ReadCell(std::string_view cell, Vec3& vector) {
    vector = {};
    const Cells pieces = Pieces(cell);
    if (pieces.size() < 3) return;
    ReadCell(pieces[0], vector.x);
    ReadCell(pieces[1], vector.y);
    ReadCell(pieces[2], vector.z);
}

// Empty pieces are dropped, so "3,,5" gives {3, 5} and later entries move up. Lists that are
// matched by position can't use a gap as a placeholder.
template <class T> void ReadCell(std::string_view cell, std::vector<T>& list) {
    for (const std::string& piece : Pieces(cell))
        if (!piece.empty()) ReadCell(piece, list.emplace_back());
}

// The size before each insertion is the position of that column. A repeated name is refused, since
// the lookup could reach only one of the two.
Head ReadHead(const Cells& names) {
    Head head;
    for (const std::string& name : names)
        if (!head.emplace(name, head.size()).second)
            throw std::runtime_error(fmt::format("two columns are called \"{}\"", name));
    return head;
}

// The label check keeps assets in their own columns: a shell's address in the logic column loads,
// but isn't labelled as logic, and the row fails. The reference leads to the root of the
// catalogue's template, not to a copy.
SceneObject& TemplateAt(const std::string& address, std::string_view label) {
    const auto& found = Catalogue::Get().Load<Template>(address);
    if (!std::ranges::count(found.Labels(), label))
        throw std::runtime_error(fmt::format("\"{}\" doesn't lie in {}", address, label));
    return found.Root();
}

// The code must match to the letter, and the first configure that carries it wins.
template <class Kind> const Kind& ConfigureWith(const std::string& code, std::string_view label) {
    for (const Kind* configure : Catalogue::Get().WithLabels<Kind>({label}))
        if (configure->GetFeatureCode() == code) return *configure;
    throw std::runtime_error(fmt::format("nothing in {} has the code \"{}\"", label, code));
}

} // namespace

// A view of one row that finds cells by column name. It copies neither the head nor the cells, so
// both must outlive it, as they do within one turn of the loop in ParseCSV.
class ProjectileData::Row {
public:
    Row(const Head& head, const Cells& cells) : m_head(head), m_cells(cells) {}

    template <class T> T Cell(std::string_view column) const {
        // The transparent comparator of Head lets a string_view be looked up without building a
        // string.
        const auto found = m_head.find(column);
        // A row may be shorter than the head. A missing cell is an error, unlike a blank one.
        if (found == m_head.end() || found->second >= m_cells.size())
            throw std::runtime_error(fmt::format("there is no cell \"{}\"", column));
        T value{};
        ReadCell(m_cells[found->second], value);
        return value;
    }

    // Each from the column of its name.
    template <auto... members, class Record> void Fill(Record& record) const {
        ((record.*members = Cell<std::remove_reference_t<decltype(record.*members)>>(
              detail::EnumeratorName<members>())),
         ...);
    }

private:
    const Head& m_head;
    const Cells& m_cells;
};

void ProjectileData::Describe(Fields<ProjectileData>& fields) {
    using D = ProjectileData;
    fields.Add<&D::m_proShellConfigureLabel, &D::m_proShellPrefabLabel, &D::m_proBuffConfigureLabel,
               &D::m_proBuffPrefabLabel, &D::m_logicPrefabLabel>();
}

// Whole and at once: the first weapon is bound in the next frame.
void ProjectileData::OnCreate() {
    SingletonMonoClass::OnCreate();
    Object().KeepOverScenes();
    ParseCSV(Catalogue::Get().Load<TextAsset>(m_CSVPath).text);
    LogInfo("ProjectileData is Loaded");
    // Set last, so that a load that throws is never reported as complete.
    m_loadComplete = true;
}

// Also false while there is no instance to ask.
bool ProjectileData::LoadComplete() { return Find() && Find()->m_loadComplete; }

// The pointer leads into the map. It stays valid while further rows are added, since a std::map
// doesn't move its elements and no row is replaced here.
const ProjectileModel* ProjectileData::GetData(int id) {
    const ProjectileData* table = Find();
    if (!table) return nullptr;
    const auto found = table->m_idToData.find(id);
    return found == table->m_idToData.end() ? nullptr : &found->second;
}

void ProjectileData::ParseCSV(std::string_view text) {
    const std::string file = std::string(m_CSVPath) + ".csv";
    // Counts the rows as they were split, with the head as 1, so the first projectile is reported
    // as 2.
    int line = 1;
    try {
        const std::vector<Cells> rows = ReadDelimitedText(text, '|');
        // Must come before rows[0] is touched.
        if (rows.empty()) throw std::runtime_error("the table is empty");
        const Head head = ReadHead(rows[0]);
        for (const Cells& cells : rows | std::views::drop(1)) {
            line++;
            const Row row(head, cells);
            // The test for a wholly blank row comes first: such a row may have too few cells to
            // reach the ID column, and asking for it would then throw and end the load.
            if (std::ranges::all_of(cells, IsNullOrWhiteSpace) ||
                IsNullOrWhiteSpace(row.Cell<std::string>("ID")))
                continue;
            // Read outside the inner try on purpose: without a usable id the fault can't be tied
            // to a projectile, so it ends the load.
            const int id = row.Cell<int>("ID");
            // Only stored rows count. An id whose row was left out may appear again.
            if (m_idToData.contains(id))
                throw std::runtime_error(fmt::format("two projectiles have the id {}", id));
            try {
                // Build finishes before anything is inserted, so a fault leaves no half-filled
                // entry behind.
                m_idToData.emplace(id, Build(id, row));
            } catch (const std::runtime_error& fault) {
                LogError("{}:{}: projectile {} is left out: {}", file, line, id, fault.what());
            }
        }
    } catch (const std::runtime_error& fault) {
        // Rows that were added before the fault stay in the map.
        throw ContentError(file, line, fault.what());
    }
}

// Every column that is asked for must exist in the head, even where its cell is blank. The ids in
// SubProIDs are not looked up here, so a row may name one that comes later, or one that is absent.
ProjectileModel ProjectileData::Build(int id, const Row& row) const {
    using M = Model;
    using L = LaunchActData;
    Model model{.ID = id};
    // The members' own names are the column names, so renaming a member requires the same change
    // in the table. The order of this list is free.
    row.Fill<&M::Damage, &M::Speed, &M::IsTimerLife, &M::Life, &M::KnockBackStrength,
             &M::KnockBackEffectTime, &M::IsAOE, &M::CanProThrough, &M::CanProBounce,
             &M::ProMaxBounceTime, &M::SubProIDs, &M::SubProTriggerTypes, &M::HurtHostileProLv,
             &M::EffectToTarget, &M::EffectToOwnerLayer, &M::IsHealValuePercent, &M::HealValue,
             &M::HealType, &M::IsBreakEffectPro, &M::CloseContiTime, &M::OpenContiTime>(model);
    row.Fill<&L::FireActType, &L::TriggerCond4Pro, &L::TriggerType, &L::LaunchPosAndVecType,
             &L::PAbProLaunchVecType, &L::RandomRadiusOfSpawnPos, &L::IfOffsetAngle,
             &L::MaxOffsetAngle, &L::IfNeedProFollowOwner, &L::IfNeedFlipByOwnerToward,
             &L::NeedCustomVec, &L::AssignLaunchPosHere, &L::AssignLaunchPos,
             &L::AssignLaunchVecHere, &L::AssignLaunchVec, &L::FalloutVecType, &L::FalloutDirNum,
             &L::DeflectWhenAverageFallout, &L::BasePointType, &L::StartPointOffset,
             &L::StartPOffsetBaseDis, &L::StartPOffsetRandomRate, &L::IfRandomShakeToward,
             &L::ShakeSpeed, &L::ShakeDistance, &L::ShakeNumber, &L::CanActThrough,
             &L::CanActBounce, &L::ActMaxBounceTime>(model.LaunchData);

    model.LogicPrefab = &TemplateAt(row.Cell<std::string>("LogicPrefab"), m_logicPrefabLabel);
    model.ShellPrefab = &TemplateAt(row.Cell<std::string>("ShellPrefab"), m_proShellPrefabLabel);
    model.ShellConfigure = &ConfigureWith<ShellConfigure>(row.Cell<std::string>("ShellFeatureCode"),
                                                          m_proShellConfigureLabel);
    // Order is kept in both loops: the first prefab belongs to the first configure, and so on.
    for (const std::string& address : row.Cell<Cells>("BuffPrefabs"))
        model.BuffPrefabs.push_back(&TemplateAt(address, m_proBuffPrefabLabel));
    for (const std::string& code : row.Cell<Cells>("BuffFeatureCodes"))
        model.BuffConfigures.push_back(
            &ConfigureWith<BuffConfigure>(code, m_proBuffConfigureLabel));

    // Both pairs are used by position. A row with "21" in SubProIDs and no trigger type has 1
    // against 0 and is left out.
    if (model.BuffPrefabs.size() != model.BuffConfigures.size() ||
        model.SubProIDs.size() != model.SubProTriggerTypes.size())
        throw std::runtime_error("lists that belong together differ in length");
    return model;
}
