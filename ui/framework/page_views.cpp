/*
 * Switches a page dot between two images, and calls BindChildren for both components when they are
 * created.
 */
#include "ui/framework/page_views.h"

#include "engine/fields.h"
#include "engine/ui/bind_children.h"

void TutorialManualProcessPoint::Describe(engine::Fields<TutorialManualProcessPoint>& fields) {
    fields.Add<&TutorialManualProcessPoint::m_NormalBackground,
               &TutorialManualProcessPoint::m_OnThisPoint>();
}

void TutorialManualProcessPoint::OnCreate() { engine::BindChildren(*this); }

// Leaves exactly one of the two images enabled. Both are used without a check, so they have to be
// set before.
void TutorialManualProcessPoint::SelectPoint(bool flag) {
    m_OnThisPoint->SetEnabled(flag);
    m_NormalBackground->SetEnabled(!flag);
}

void TalentNodePosGroup::Describe(engine::Fields<TalentNodePosGroup>& fields) {
    fields.Add<&TalentNodePosGroup::m_posGroup>();
}

void TalentNodePosGroup::OnCreate() { engine::BindChildren(*this); }
