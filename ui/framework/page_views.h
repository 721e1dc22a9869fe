#pragma once

#include "engine/ui/image.h"

// One dot of a row that tells which page is open.
class TutorialManualProcessPoint : public engine::Component {
public:
    static void Describe(engine::Fields<TutorialManualProcessPoint>& fields);

    void SelectPoint(bool flag);
    void OnCreate() override;

private:
    engine::Ref<engine::Image> m_NormalBackground;
    engine::Ref<engine::Image> m_OnThisPoint;
};

// Places for the nodes of a talent tree, in their order.
class TalentNodePosGroup : public engine::Component {
public:
    static void Describe(engine::Fields<TalentNodePosGroup>& fields);

    const std::vector<engine::Ref<engine::Rectangle>>& PosGroup() const { return m_posGroup; }
    void OnCreate() override;

private:
    std::vector<engine::Ref<engine::Rectangle>> m_posGroup;
};
