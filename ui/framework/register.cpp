/*
 * Hands the framework's view classes to engine::RegisterClasses, so that one call makes them known
 * to the engine; a class left out of these lists isn't registered here.
 */
#include "ui/register.h"

#include "ui/framework/animated_image.h"
#include "ui/framework/confirm_choice_panel.h"
#include "ui/framework/empty_raycast_target.h"
#include "ui/framework/gauge.h"
#include "ui/framework/page_views.h"
#include "ui/framework/privacy_policy_agreement_panel.h"
#include "ui/framework/toast.h"

void RegisterFramework() {
    using namespace Kelvane;
    engine::RegisterClasses<Panel, ConfirmChoicePanel, ToastFactory, Toast>();
    engine::RegisterClasses<Gauge, AnimatedImage, EmptyRaycastTarget>();
    engine::RegisterClasses<PrivacyPolicyAgreementPanel, TutorialManualProcessPoint,
                            TalentNodePosGroup>();
}
