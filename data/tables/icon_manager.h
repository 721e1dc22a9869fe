#pragma once

#include "data/definitions/enums.h"
#include "data/tables/framework.h"

#include <map>
#include <optional>
#include <unordered_map>

namespace engine {
class Picture;
}

namespace ZoDirovu::Data {

// The icons that several screens share. Those of equipment are found by id; everything else is set
// on the component.
class IconManager final : public Data<IconManager> {
public:
    enum class IconForBehavAva { Atk, DmgAvoid, Spd, AtkSpd, CritChance, Unstop, Invincible };
    enum class RoomMapIcon {
        UnderRoomPortal,
        UnderRoomPortalComplete,
        Boss,
        EndRoom,
        LootBox,
        MerchantRoom
    };
    enum class GenPosMark {
        GenPosMarkUI,
        PortalPosMarkUI,
        EnemyPosMarkUI,
        UpRoad,
        DownRoad,
        LeftRoad,
        RightRoad,
        BossUpRoad,
        BossDownRoad,
        BossLeftRoad,
        BossRightRoad
    };

    using Icon = engine::Ref<engine::Picture>;
    using Prefab = engine::Ref<engine::SceneObject>;
    using Icons = std::unordered_map<uint32_t, engine::Picture*>; // by id

    Icon SecrectData, DizedevEmblem;

    // Over the heads of actors.
    Prefab AtkUp, AtkDown, SpdUp, SpdDown, AvoidUp, AvoidDown, AtkSpdUp, AtkSpdDown, CritChanceUp,
        CritChanceDown, UnStop, Invincible;

    Prefab BossRoom, EventRoom, EventRoomComplete, LootBox, MerchantRoom, EndRoom;

    Prefab GenPosMarkUI, PortalPosMarkUI, EnemyPosMarkUI, UpRoad, DownRoad, LeftRoad, RightRoad,
        BossUpRoad, BossDownRoad, BossLeftRoad, BossRightRoad;

    std::string TipSpritePrefix, TipObjPrefix;
    Prefab InterKeyObj;
    Icon InterKeyTip, InterKeyTip_Controller, ArmorSkillTip, EngineSkillTip, SWWeaponTip, NilTip;

    static void Describe(engine::Fields<IconManager>& fields);

    static IconManager& IconIns() { return Instance(); }
    static engine::Picture* GenIcon();

    // That of its skin when the player has chosen one. The general icon stands for whatever has
    // none.
    static engine::Picture* GetEquipIcon(std::optional<uint32_t> id);

    const Icons& RequestEquipmentIconResource(EquipmentType type) const;
    engine::Picture* GetCurrencyIcon(CurrencyType type) const;

    static engine::SceneObject* GetIconPre(RoomMapIcon targetIcon);
    static engine::SceneObject* GetIconPre(GenPosMark targetMark);

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    Icon m_genIcon;
    std::map<EquipmentType, Icons> m_equipmentIcons;
};

} // namespace ZoDirovu::Data
