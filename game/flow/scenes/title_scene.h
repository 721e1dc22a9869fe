#pragma once

#include "engine/base/vec.h"
#include "engine/localization/localized_table.h"
#include "engine/tween/tween.h"
#include "foundation/objects/scene_base.h"
#include "foundation/persistence/persistable.h"

namespace engine {
class Button;
class Group;
class Label;
class Toggle;
} // namespace engine

namespace Kelvane::UI {
class Panel;
}

class HyperlinkUI;

namespace ZoDirovu::Scene {

// The first thing to be seen: some good advice, then the title. Whoever agrees to the agreements
// starts the game with a touch anywhere.
class TitleScene final : public Kelvane::SceneBase, public Kelvane::IPersistable {
public:
    static void Describe(engine::Fields<TitleScene>& fields);

    std::string Key() const override { return "TitleScene"; }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    engine::Routine Open();
    engine::Routine PlayHealthyGamingAdvice();
    void ShowAgeAppropriateText(bool isShown);
    void ConfirmAndStartGame();
    void PointAtToggle(); // which is all that is missing
    engine::Routine StartGame();

    engine::Ref<engine::SceneObject> m_background; // asleep until the advice is being read
    engine::Ref<engine::Label> m_versionText;
    engine::Ref<engine::Button> m_touchScreen;
    engine::Vec3 m_healthyGamingAdvicePlayTiming; // seconds to appear, to be read, to vanish
    engine::Ref<engine::Group> m_healthyGamingAdviceGroup;
    engine::Ref<engine::Label> m_healthyGamingAdviceText;
    engine::Ref<engine::Button> m_ageAppropriateBtn;
    engine::Ref<engine::Button> m_ageAppropriateDetailedTextRoot; // closes itself
    engine::Ref<engine::Toggle> m_agreementToggle;
    engine::Ref<engine::SceneObject> m_agreementKey; // as long as it is missing
    engine::Ref<HyperlinkUI> m_agreementHint;
    engine::Ref<Kelvane::UI::Panel> m_privacyPolicyAgreementPanel;

    engine::StringTable m_words;
    engine::Tween m_pointsAtToggle;
    bool m_hasAgreedToPolicy = false;
};

} // namespace ZoDirovu::Scene
