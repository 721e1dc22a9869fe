/*
 * Finds the pictures and prefabs that screens share. Equipment icons are gathered at loading into
 * one map for each kind, keyed by the number that is the picture's name, and GetEquipIcon searches
 * them by the id of the skin or of the piece. The other icons are fields set on the component,
 * reached through small tables of member pointers or a direct comparison. What has no icon ends in
 * the general icon, a null or an exception, depending on the method.
 */
#include "data/tables/icon_manager.h"

#include "data/tables/equipment_data.h"
#include "data/tables/skin_data.h"
#include "engine/content/catalogue.h"
#include "engine/drawing/picture.h"
#include "engine/fields.h"
#include "foundation/text/cells.h"

namespace ZoDirovu::Data {

void IconManager::Describe(engine::Fields<IconManager>& fields) {
    using I = IconManager;
    fields.Add<&I::SecrectData, &I::DizedevEmblem, &I::m_genIcon>();
    fields.Add<&I::AtkUp, &I::AtkDown, &I::SpdUp, &I::SpdDown, &I::AvoidUp, &I::AvoidDown,
               &I::AtkSpdUp, &I::AtkSpdDown, &I::CritChanceUp, &I::CritChanceDown, &I::UnStop,
               &I::Invincible>();
    fields.Add<&I::BossRoom, &I::EventRoom, &I::EventRoomComplete, &I::LootBox, &I::MerchantRoom,
               &I::EndRoom>();
    fields.Add<&I::GenPosMarkUI, &I::PortalPosMarkUI, &I::EnemyPosMarkUI, &I::UpRoad, &I::DownRoad,
               &I::LeftRoad, &I::RightRoad, &I::BossUpRoad, &I::BossDownRoad, &I::BossLeftRoad,
               &I::BossRightRoad>();
    fields.Add<&I::TipSpritePrefix, &I::TipObjPrefix, &I::InterKeyObj, &I::InterKeyTip,
               &I::InterKeyTip_Controller, &I::ArmorSkillTip, &I::EngineSkillTip, &I::SWWeaponTip,
               &I::NilTip>();
}

engine::Task<> IconManager::InitializeAsyncImpl() {
    Report(0);
    // GenIcon() only reads the reference, so the picture has to be loaded before anyone falls back
    // on it.
    co_await Kelvane::AAExtensions::GetAssetAsync(m_genIcon);
    static const std::pair<EquipmentType, ResourceKey::Labels> k_groups[] = {
        {EquipmentType::Weapon, ResourceKey::IconGroup::WeaponGroup},
        {EquipmentType::Armor, ResourceKey::IconGroup::ArmorGroup},
        {EquipmentType::Core, ResourceKey::IconGroup::CoreGroup},
        {EquipmentType::Engine, ResourceKey::IconGroup::EngineGroup}};
    for (const auto& [type, labels] : k_groups)
        for (auto* icon : engine::Catalogue::Get().WithLabels<engine::Picture>(labels)) {
            // The name is the id: a picture called 1000210 among the weapon icons is the one for
            // equipment 1000210.
            const std::string name = icon->Name();
            // emplace leaves an existing entry alone and reports it, which is how a duplicate is
            // noticed. The check is within one kind; the same number under two kinds passes.
            if (!m_equipmentIcons[type]
                     .emplace(Kelvane::StringExtensions::ToInt(name), icon)
                     .second)
                throw std::runtime_error("two icons are called " + name);
        }
    Report(1);
}

engine::Picture* IconManager::GenIcon() { return Instance().m_genIcon.Get(); }

engine::Picture* IconManager::GetEquipIcon(std::optional<uint32_t> id) {
    if (!id) return GenIcon();
    // The kind is asked of the piece, not of its skin, so icons of skins must carry the label of
    // the piece's kind. An id that is no equipment fails here and does not get the general icon.
    const auto& icons =
        Instance().RequestEquipmentIconResource(EquipmentData::GetEquipmentType(*id));
    const uint32_t shown = SkinData::CheckAndGetLastSkinID(*id).value_or(*id);
    const auto icon = icons.find(shown);
    // A chosen skin without a picture gives the general icon, not the piece's own.
    return icon == icons.end() ? GenIcon() : icon->second;
}

const IconManager::Icons& IconManager::RequestEquipmentIconResource(EquipmentType type) const {
    // Static because a reference to it is returned. A valid kind without icons gets this empty
    // map, whereas no kind at all is an error.
    static const Icons k_none;
    if (type == EquipmentType::Null || !engine::NamesOf<EquipmentType>().Find(int64_t(type)))
        throw std::invalid_argument("equipment of no kind has no icons");
    const auto icons = m_equipmentIcons.find(type);
    return icons == m_equipmentIcons.end() ? k_none : icons->second;
}

engine::Picture* IconManager::GetCurrencyIcon(CurrencyType type) const {
    if (type == CurrencyType::DizedevEmblem) return DizedevEmblem.Get();
    if (type == CurrencyType::SecrectData) return SecrectData.Get();
    throw std::invalid_argument(fmt::format("{} has no icon", engine::NameOf(type)));
}

template <size_t count>
static engine::SceneObject* At(IconManager::Prefab IconManager::* const (&prefabs)[count],
                               size_t place) {
    // A negative enum value becomes a huge size_t, so this one comparison turns away values on
    // both sides of the table.
    return place < count ? (IconManager::Instance().*prefabs[place]).Get() : nullptr;
}

engine::SceneObject* IconManager::GetIconPre(RoomMapIcon targetIcon) {
    using I = IconManager;
    // The order must match RoomMapIcon, since the enum value is the index. LootBox is 4 and picks
    // the fifth entry; UnderRoomPortal is 0 and picks EventRoom.
    static constexpr Prefab I::* k_prefabs[] = {&I::EventRoom, &I::EventRoomComplete,
                                                &I::BossRoom,  &I::EndRoom,
                                                &I::LootBox,   &I::MerchantRoom};
    return At(k_prefabs, size_t(targetIcon));
}

engine::SceneObject* IconManager::GetIconPre(GenPosMark targetMark) {
    using I = IconManager;
    // Indexed by GenPosMark in the same way, so a new mark needs its prefab at the same position.
    static constexpr Prefab I::* k_prefabs[] = {
        &I::GenPosMarkUI, &I::PortalPosMarkUI, &I::EnemyPosMarkUI, &I::UpRoad,
        &I::DownRoad,     &I::LeftRoad,        &I::RightRoad,      &I::BossUpRoad,
        &I::BossDownRoad, &I::BossLeftRoad,    &I::BossRightRoad};
    return At(k_prefabs, size_t(targetMark));
}

} // namespace ZoDirovu::Data
