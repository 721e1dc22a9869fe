/*
 * Declares a view that holds the picture and labels for one mission and hides itself when told
 * that the mission is not valid.
 */
#pragma once

#include "game/missions/missions.h"
#include "ui/framework/views.h"

namespace engine {
class Image;
class Label;
} // namespace engine

// A mission in the pause window's list.
class MissionDataThumbnail final : public Kelvane::DataView<engine::Ref<MissionBase>>,
                                   public Kelvane::IToggleValidState {
public:
    static void Describe(engine::Fields<MissionDataThumbnail>& fields);

    bool ValidateData(const engine::Ref<MissionBase>& mission) const override;
    void RefreshView() override;
    void ToggleValidState(bool isValid) override { ToggleVisible(isValid); }

private:
    engine::Ref<engine::Image> m_poster;
    // The tally has a meaning for hunts alone; for other missions its label is inactive.
    engine::Ref<engine::Label> m_title, m_content, m_killCount;
};
