/*
 * Plays the opening as one routine: the advice, then the stored consent, then the title with its
 * buttons. Consent lives in a single flag, which the archive fills through Restore and takes from
 * Persist. The toggle is set from that flag, but what the player changes on it counts only when
 * the game is started. Starting stores the consent, fades to black and loads the next scene by
 * build index.
 */
#include "game/flow/scenes/title_scene.h"

#include "data/definitions/asset_keys.h"
#include "engine/app/application.h"
#include "engine/fields.h"
#include "engine/localization/localization.h"
#include "engine/tween/tween.h"
#include "engine/ui/bind_children.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "foundation/objects/ui_extensions.h"
#include "foundation/persistence/archive.h"
#include "game/audio/audio_manager.h"
#include "game/flow/startup/game_manager.h"
#include "ui/framework/panel.h"
#include "ui/text/hyperlink_ui.h"

namespace ZoDirovu::Scene {

using engine::AlphaOf;
using engine::Ease;
using engine::World;

static Kelvane::IDataPersistenceStorage& Archive() {
    return SaveManager::Instance().PersistentSave();
}

void TitleScene::Describe(engine::Fields<TitleScene>& fields) {
    using T = TitleScene;
    fields.Add<&T::m_background, &T::m_versionText, &T::m_touchScreen,
               &T::m_healthyGamingAdvicePlayTiming, &T::m_healthyGamingAdviceGroup,
               &T::m_healthyGamingAdviceText, &T::m_ageAppropriateBtn,
               &T::m_ageAppropriateDetailedTextRoot, &T::m_agreementToggle, &T::m_agreementKey,
               &T::m_agreementHint, &T::m_privacyPolicyAgreementPanel>();
}

void TitleScene::OnCreate() {
    SceneBase::OnCreate();
    engine::BindChildren(*this);
    m_touchScreen->SetInteractable(true);
}

void TitleScene::OnFirstFrame() { Start(Open()); }

engine::Routine TitleScene::Open() {
    Archive().RegisterService(*this);
    m_versionText->SetText(World::Current().Get<engine::Application>().Version());
    ShowAgeAppropriateText(false);
    // The toast in ConfirmAndStartGame needs these words. Its button is connected at the end of
    // this routine, so the table is there by then.
    m_words = co_await World::Current().Get<engine::Localization>().LoadStringTable(
        std::string(ResourceKey::UIVocabularyTable::CommonUI));
    m_agreementHint->SetLink(0, GameManager::privacyAgreementUrl);
    m_agreementHint->SetLink(1, GameManager::userAgreementUrl);
    co_await PlayHealthyGamingAdvice();

    co_await Archive().ReadAsync();
    // On a first start there is no entry, and the flag keeps its default of false.
    if (Archive().HasEntry(Key())) Archive().Dispatch(*this);
    // Connected before the toggle is set, so that a restored consent can hide the key too.
    m_agreementToggle->OnValueChanged.Connect(
        this, [this](bool hasAgreed) { m_agreementKey->SetActive(!hasAgreed); });
    m_agreementToggle->SetOn(m_hasAgreedToPolicy);
    if (!m_hasAgreedToPolicy) {
        m_privacyPolicyAgreementPanel->OnLeave.Connect(this, &TitleScene::PointAtToggle);
        m_privacyPolicyAgreementPanel->Enter();
    }
    AudioManager::Instance()->PlayAssignedBGM(AudioManager::TypeOfBGM::Title,
                                              AudioManager::TypeOfBGMLinkUp::Immediately);

    m_ageAppropriateBtn->OnClicked.Connect(this, [this] { ShowAgeAppropriateText(true); });
    m_ageAppropriateDetailedTextRoot->OnClicked.Connect(this,
                                                        [this] { ShowAgeAppropriateText(false); });
    m_agreementHint->OnTouchedBesideLinks.Connect(
        this, [this] { m_agreementToggle->SetOn(!m_agreementToggle->IsOn()); });
    // Connected last, after the stored consent has been applied, so a touch during the advice or
    // the reading of the archive starts nothing.
    m_touchScreen->OnClicked.Connect(this, &TitleScene::ConfirmAndStartGame);
}

// Nothing behind it can be touched meanwhile.
engine::Routine TitleScene::PlayHealthyGamingAdvice() {
    const auto [appears, stays, vanishes] = m_healthyGamingAdvicePlayTiming;
    // The text starts invisible on an opaque group, so it appears out of the cover and not over
    // the title.
    m_healthyGamingAdviceText->SetColor({1, 1, 1, 0});
    m_healthyGamingAdviceGroup->SetAlpha(1);
    m_healthyGamingAdviceGroup->SetCatchesTouches(true);

    co_await engine::Tween(this).To(AlphaOf(*m_healthyGamingAdviceText), 1, appears, Ease::InSine);
    m_background->SetActive(true);           // its pictures take a moment, which nobody notices now
    const float textVanishes = vanishes / 4; // before the picture comes, or it would stand in it
    // The fading of the text is taken out of the reading time. With 1, 3 and 2 seconds to appear,
    // stay and vanish, the text fades for 0.5 s after a wait of 2.5 s, and the whole takes 1 + 2.5
    // + 0.5 + 2 = 6 s. The time to stay must be at least a quarter of the time to vanish.
    co_await engine::Seconds(double(stays - textVanishes));
    co_await engine::Tween(this).To(AlphaOf(*m_healthyGamingAdviceText), 0, textVanishes);
    co_await engine::Tween(this).To(AlphaOf(*m_healthyGamingAdviceGroup), 0, vanishes,
                                    Ease::OutQuad);
    m_healthyGamingAdviceGroup->SetCatchesTouches(false);
}

void TitleScene::ShowAgeAppropriateText(bool isShown) {
    // The text stays active and is merely scaled to nothing, which also leaves nothing of it to
    // touch.
    const float scale = isShown ? 1 : 0;
    m_ageAppropriateDetailedTextRoot->Object().SetLocalScale({scale, scale, scale});
}

void TitleScene::ConfirmAndStartGame() {
    // The toggle decides here and not the flag, which still holds what was stored until StartGame
    // sets it.
    if (m_agreementToggle->IsOn()) {
        Start(StartGame());
    } else {
        Kelvane::AndroidUtil::ShowToast(m_words["请先阅读并同意游戏隐私协议和用户协议"]);
        PointAtToggle();
    }
}

void TitleScene::PointAtToggle() {
    // Repeated touches leave a running shake alone; a new one could take the shaken position for
    // the place of rest.
    if (!m_pointsAtToggle.IsPlaying())
        m_pointsAtToggle =
            engine::Tween(this).To(ShakeOf(m_agreementToggle->Object(), 14), 1, 0.4f);
}

engine::Routine TitleScene::StartGame() {
    static constexpr float k_fadeTime = 0.25f;
    m_touchScreen->SetInteractable(false); // once is enough
    // Persist hands out this flag, so it has to be set before the write begins.
    m_hasAgreedToPolicy = true;
    Archive().WriteAsync(*this);
    AudioManager::Instance()->StopAllCurrentSE();
    AudioManager::Instance()->StopCurBGM(MusicObj::TypeOfMusicStop::FadeGradually);
    m_healthyGamingAdviceGroup->SetCatchesTouches(true); // without its text it is a black curtain
    co_await engine::Tween(this).To(AlphaOf(*m_healthyGamingAdviceGroup), 1, k_fadeTime);
    World::Current().LoadScene(BuildIndex() + 1);
}

Kelvane::PersistentData TitleScene::Persist() const {
    return Kelvane::PersistentData(m_hasAgreedToPolicy);
}

// The type has to match the bool that Persist puts in; a change on one side must be made on the
// other.
void TitleScene::Restore(const Kelvane::PersistentData& data) {
    m_hasAgreedToPolicy = data.Unbox<bool>();
}

} // namespace ZoDirovu::Scene
