/*
 * Runs the pooled buttons of the interface. A UIEventListener on the same object raises signals,
 * the ExePFunc_ methods decide whether they get through, and the PointerFunc_ methods react, with
 * overrides calling their base first. The looks for a pointer on the button and for the chosen
 * state both go through ChangeButtonActionState, and a return to the pool clears them.
 * EventSingleButton builds its click and hold signals on top of these reactions.
 */
#include "ui/widgets/basic_single_button.h"

#include "engine/base/log.h"
#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "ui/controls/ui_event_listener.h"
#include "ui/widgets/decorations.h"
#include "ui/widgets/interface_sound.h"

void BasicUI::Describe(engine::Fields<BasicUI>& fields) {
    fields.Base<Selectable>();
    fields.Add<&BasicUI::TotalPropertyList, &BasicUI::m_uiType>();
}

// ---- BasicSingleButton

void BasicSingleButton::Describe(engine::Fields<BasicSingleButton>& fields) {
    using Self = BasicSingleButton;
    fields.Base<BasicUI>();
    fields.Add<&Self::CanBePEnterState, &Self::CanBeChosenState, &Self::ImageOnPEnter,
               &Self::ImageOnChosen, &Self::RelText, &Self::RelTextOnPEnter, &Self::RelTextOnChoose,
               &Self::MyPureInfoBox, &Self::InfoBoxShowTrans>();
}

void BasicSingleButton::OnCreate() {
    BasicUI::OnCreate();
    m_myButtonComp = Object().Find<engine::Button>();
    MyEventListener = Object().Find<UIEventListener>();
    m_ButtonImage = Object().Find<engine::Image>();
    SetUIType(TypeOfUI::SingleButton);
    ToggleDecorations(false, ImageOnPEnter, ImageOnChosen);

    if (!MyEventListener) return;
    UIEventListener& relay = *MyEventListener;
    // The lambdas call virtual methods, so an override in a derived class is reached without a
    // connection of its own.
    relay.OnPConfirmButtonClick.Connect(this, [this] { ExePFunc_ConfirmButtonClick(); });
    relay.OnPCancelButtonClick.Connect(this, [this] { ExePFunc_CancelButtonClick(); });
    relay.OnPEnter.Connect(this, [this] { ExePFunc_PointerEnter(); });
    relay.OnPExit.Connect(this, [this] { ExePFunc_PointerExit(); });
    relay.OnPConfirmButtonDown.Connect(this, [this] { ExePFunc_ConfirmButtonDown(); });
    relay.OnPConfirmButtonUp.Connect(this, [this] { ExePFunc_ConfirmButtonUp(); });
    relay.OnPCancelButtonDown.Connect(this, [this] { ExePFunc_CancelButtonDown(); });
    relay.OnPCancelButtonUp.Connect(this, [this] { ExePFunc_CancelButtonUp(); });
}

void BasicSingleButton::ShowState() {
    if (!m_myButtonComp) BasicUI::ShowState();
}

void BasicSingleButton::ExePFunc_ConfirmButtonClick() {
    if (IsUsable())
        PointerFunc_ConfirmButtonClick();
    else
        engine::LogInfo("return ? ");
}
void BasicSingleButton::ExePFunc_CancelButtonClick() {
    if (IsUsable()) PointerFunc_CancelButtonClick();
}
void BasicSingleButton::ExePFunc_PointerEnter() {
    if (IsUsable()) PointerFunc_PEnter();
}
void BasicSingleButton::ExePFunc_PointerExit() {
    if (!IsUsable()) return;
    PointerFunc_PExit();
    // Leaving counts as letting go, which stops the hold timer of EventSingleButton: a finger that
    // slides off after 0.1 of the default 0.25 seconds triggers no hold. A pointer that leaves
    // without having pressed comes through here too, so overrides of the Up reactions must cope
    // with an Up that had no Down.
    ExePFunc_ConfirmButtonUp();
    ExePFunc_CancelButtonUp();
}
void BasicSingleButton::ExePFunc_ConfirmButtonDown() {
    if (IsUsable()) PointerFunc_ConfirmButtonDown();
}
void BasicSingleButton::ExePFunc_CancelButtonDown() {
    if (IsUsable()) PointerFunc_CancelButtonDown();
}

// A state that the button isn't set up for is ignored, flag included: with CanBeChosenState at its
// default of false, a call with Chosen and true leaves IfHasBeenChosen() false.
void BasicSingleButton::ChangeButtonActionState(int actionIndex, bool toggle) {
    if (actionIndex == PointerEnter && CanBePEnterState) {
        ToggleDecorations(toggle, ImageOnPEnter, RelTextOnPEnter);
        m_ifPointerHasEnter = toggle;
    }
    if (actionIndex == Chosen && CanBeChosenState) {
        ToggleDecorations(toggle, ImageOnChosen, RelTextOnChoose);
        m_ifHasBeenChosen = toggle;
    }
}

void BasicSingleButton::ClearAllSelectState() {
    ChangeButtonActionState(PointerEnter, false);
    ChangeButtonActionState(Chosen, false);
}

void BasicSingleButton::ShowRelativeInfoBox() {
    MyPureInfoBox->Object().SetActive(true);
    // The numbers are copied as they are, without conversion between parents, so both rectangles
    // need the same frame of reference.
    MyPureInfoBox->SetAnchoredPosition(InfoBoxShowTrans->AnchoredPosition());
}
void BasicSingleButton::HideRelativeInfoBox() { MyPureInfoBox->Object().SetActive(false); }

void BasicSingleButton::ToggleInteractPermit(bool toggle) {
    // Without an engine button nothing happens here, and the click permission keeps its value as
    // well.
    if (!m_myButtonComp) return;
    m_myButtonComp->SetInteractable(toggle);
    ToggleClickPermission(toggle);
}

void BasicSingleButton::ToggleClickPermission(bool toggle) {
    if (!MyEventListener) return;
    MyEventListener->ClickPermit = toggle;
    // Once ToggleInteractPermit has made the button unusable, the gate also holds back the
    // pointer's exit, so the highlight must be taken off here or it would stay.
    if (!toggle) ChangeButtonActionState(PointerEnter, false);
}

void BasicSingleButton::ChangeButtonImageFromResource(std::string_view path) {
    // m_ButtonImage is looked up in OnCreate and not checked here, so the object needs an Image
    // and must have been created.
    m_ButtonImage->SetPicture(&engine::Catalogue::Get().Load<engine::Picture>(path));
}

// ---- EventSingleButton

void EventSingleButton::Describe(engine::Fields<EventSingleButton>& fields) {
    fields.Base<BasicSingleButton>();
    fields.Add<&EventSingleButton::ClearFunAfterRun, &EventSingleButton::HoldTriggerTime,
               &EventSingleButton::NeedSEAsESB>();
}

void EventSingleButton::OnDespawned() {
    BasicSingleButton::OnDespawned();
    // The next user of this pooled button must not inherit the click listeners of the last one.
    ClearEvent();
}

void EventSingleButton::PointerFunc_PEnter() {
    BasicSingleButton::PointerFunc_PEnter();
    if (NeedSEAsESB) PlayInterfaceSound(&AudioDatabase::CommonUIEnter);
}

void EventSingleButton::PointerFunc_ConfirmButtonClick() {
    BasicSingleButton::PointerFunc_ConfirmButtonClick();
    OnClickEvent.Raise();
    // Clearing comes after the raise, so the current listeners still hear this click, and one that
    // connects during it is dropped with them.
    if (ClearFunAfterRun) ClearEvent();
    if (NeedSEAsESB) PlayInterfaceSound(&AudioDatabase::CommonUIConfirm);
}

void EventSingleButton::PointerFunc_ConfirmButtonDown() {
    BasicSingleButton::PointerFunc_ConfirmButtonDown();
    // A second press without a release in between would otherwise leave two counts running and
    // tell the hold twice.
    m_CurTimer.Stop();
    m_CurTimer = Start(CountHold());
}

void EventSingleButton::PointerFunc_ConfirmButtonUp() {
    BasicSingleButton::PointerFunc_ConfirmButtonUp();
    m_CurTimer.Stop();
}

engine::Routine EventSingleButton::CountHold() {
    // Real time goes on while the game's time stands still, so a hold also works in a paused game.
    // The click at the end of the press isn't held back by it.
    co_await engine::RealSeconds(double(HoldTriggerTime));
    OnHoldClickEvent.Raise();
}

// ---- SingleButtonWithTextColorChange, FixTalentPoolTagButton

void SingleButtonWithTextColorChange::Describe(
    engine::Fields<SingleButtonWithTextColorChange>& fields) {
    using Self = SingleButtonWithTextColorChange;
    fields.Base<BasicSingleButton>();
    fields.Add<&Self::TextCom, &Self::AfterChangedTextColor, &Self::DefTextColor>();
}

void SingleButtonWithTextColorChange::ChangeButtonActionState(int actionIndex, bool toggle) {
    MachineLabUIButton::ChangeButtonActionState(actionIndex, toggle);
    // The colour follows the state even where CanBePEnterState is off. ClearAllSelectState passes
    // through here too, so a button goes back to the pool in DefTextColor.
    if (actionIndex == PointerEnter)
        TextCom->SetColor(toggle ? AfterChangedTextColor : DefTextColor);
}

void FixTalentPoolTagButton::Describe(engine::Fields<FixTalentPoolTagButton>& fields) {
    fields.Base<BasicSingleButton>();
    fields.Add<&FixTalentPoolTagButton::TalentPoolTagIndex>();
}

void FixTalentPoolTagButton::PointerFunc_ConfirmButtonClick() {
    MachineLabUIButton::PointerFunc_ConfirmButtonClick();
    engine::LogInfo("need remove ");
}
