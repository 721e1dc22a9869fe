/*
 * Shows one mission by its id: title, text and picture come from a small table here, while the
 * tally is read from the mission itself. A mission is valid when it exists and MissionData has a
 * row for it.
 */
#include "game/missions/mission_data_thumbnail.h"

#include "data/definitions/asset_keys.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/text/localized_text.h"

namespace {

struct MissionLook {
    uint32_t id;
    const char *title, *content, *poster;
};

// A mission added to MissionData needs a row here too, under the same id; without one it still
// counts as valid, but the view keeps whatever title, text and picture it had.
constexpr MissionLook k_missionLooks[] = {
    {1001, "日常", "击败蕉哥", "Missions/banana_bro"},
    {1002, "周常", "击败审判者", "Missions/inquisitor"},
    {2001, "挑战", "在敌人攻击与血量增加的条件下通关", "Missions/challenge"},
};

} // namespace

void MissionDataThumbnail::Describe(engine::Fields<MissionDataThumbnail>& fields) {
    using T = MissionDataThumbnail;
    fields.Add<&T::m_poster, &T::m_title, &T::m_content, &T::m_killCount>();
}

bool MissionDataThumbnail::ValidateData(const engine::Ref<MissionBase>& mission) const {
    return mission && MissionData::IDToMission().contains(mission->MissionID);
}

void MissionDataThumbnail::RefreshView() {
    const MissionBase& mission = *ViewData();
    const auto* look = std::ranges::find(k_missionLooks, mission.MissionID, &MissionLook::id);
    if (look != std::end(k_missionLooks)) {
        const std::string table(ZoDirovu::ResourceKey::MissionGroup::VocabularyTable);
        m_title->SetText(LocalizedText::Of(table, look->title));
        m_content->SetText(LocalizedText::Of(table, look->content));
        m_poster->SetPicture(&engine::Catalogue::Get().Load<engine::Picture>(look->poster));
    }

    const auto* hunt = dynamic_cast<const HuntMission*>(&mission);
    // Set either way, so a view that goes from a hunt to a challenge loses its tally.
    m_killCount->Object().SetActive(hunt != nullptr);
    if (hunt) m_killCount->SetText(hunt->Tally());
}
