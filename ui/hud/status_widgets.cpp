/*
 * Shows the state of the player's mecha: portrait, shield and structure, buffs, load, and the bars
 * at the mecha itself. Most of it polls in OnLateFrame and hands the values to a Show method,
 * which returns at once if nothing has changed; that is what lets the tweens run to their end.
 * PointsBar serves both the corner and the bars at the mecha. Signals are used for the portrait
 * and to decide when the bars at the mecha appear.
 */
#include "ui/hud/status_widgets.h"

#include "actors/player/player.h"
#include "data/tables/mecha_data.h"
#include "dungeon/dungeon_room.h"
#include "engine/base/log.h"
#include "engine/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_manager.h"
#include "ui/framework/gauge.h"
#include "ui/framework/window.h"
#include "ui/hud/player_buff_state_node.h"
#include "ui/manager/ui_manager.h"
#include "ui/screens/modifier_window.h"

#include <fmt/format.h>

using ZoDirovu::Data::MechaData;

// ---- The portrait

void AvatarWidget::Describe(engine::Fields<AvatarWidget>& fields) {
    fields.Add<&AvatarWidget::m_mechaIcon>();
}

void AvatarWidget::OnCreate() {
    Widget::OnCreate();
    Object().FindOrAdd<engine::Button>().OnClicked.Connect(this, OpenModifier);
}

void AvatarWidget::OnFirstFrame() {
    auto& mecha = MechaData::Instance().CurrentMechaId;
    mecha.OnValueChanged.Connect(this, [this](uint32_t, uint32_t id) { UpdateViewData(id); });
    // The signal tells only of later changes, so the present mecha is shown by hand.
    UpdateViewData(mecha);
}

bool AvatarWidget::ValidateData(const uint32_t& mechaId) const {
    return MechaData::Instance().Fixed().ContainsKey(mechaId);
}

void AvatarWidget::UpdateViewData(const uint32_t& mechaId) {
    // The check comes before the id is stored, because RefreshView looks it up in the table
    // without asking whether it is there.
    if (ValidateData(mechaId)) DataView::UpdateViewData(mechaId);
}

void AvatarWidget::RefreshView() {
    m_mechaIcon->SetPicture(MechaData::Instance().Fixed().At(ViewData())->avatarIcon.Get());
    m_mechaIcon->FitHeight();
}

void AvatarWidget::OpenModifier() {
    // With any window open, the portrait works as a way out: it leaves that window and opens
    // nothing.
    if (Kelvane::Window* window = Kelvane::Window::Current()) {
        engine::LogInfo("{}", window->GetName());
        return window->Leave();
    }
    const Player* player = Player::Current();
    if (!player) return;
    const DungeonRoom* room = player->RelativeDungRoom();
    // The toast appears only in a dungeon room that is not yet cleared. Elsewhere the window opens
    // if the player is free to act; if not, the press has no effect.
    if (MainLevelScene::Instance()->GamePart() == PartOfGame::InDungeon && room &&
        !room->IsCleared())
        UIManager::Instance()->ShowToast("附近还有敌人");
    else if (player->IsFreeToAct())
        Kelvane::Window::Get<ModifierWindow>().Enter();
}

// ---- Shield and structure

void PointsBar::Describe(engine::Fields<PointsBar>& fields) {
    fields.Add<&PointsBar::m_gauge, &PointsBar::m_loss, &PointsBar::m_figure>();
}

void PointsBar::Show(int points, int most) {
    // Called in every frame. Without this return the tween would be killed and started anew each
    // time, and would never get past its wait. The initial -1 lets the first real values through.
    if (points == m_points && most == m_most) return;
    m_points = points;
    m_most = most;
    m_gauge->UpdateViewData(Kelvane::LimitedFloat(float(points), 0, float(most)));
    if (m_figure) m_figure->SetText(std::to_string(points));

    // Read back from the gauge, so the loss is measured on the same scale as the bar in front of
    // it.
    const float fill = m_gauge->GaugeImage().FillAmount();
    m_draining.Kill();
    // A gain pulls the loss image up at once. After a drop from 1 to 0.4 it stays at 1 for 0.35 s
    // and then shrinks to 0.4. Another hit during the wait starts the wait again, so hits in quick
    // succession show as one loss.
    if (fill >= m_loss->FillAmount())
        m_loss->SetFillAmount(fill);
    else
        m_draining = engine::Tween(this).Wait(0.35f).To(FillOf(*m_loss), fill, 0.3f);
}

void PlayerPropertyWidget::Describe(engine::Fields<PlayerPropertyWidget>& fields) {
    fields.Add<&PlayerPropertyWidget::m_shieldGauge, &PlayerPropertyWidget::m_structGauge>();
}

// It looks for itself: the maxima change without a word.
void PlayerPropertyWidget::OnLateFrame() {
    const Player* player = Player::Current();
    if (!player) return;
    m_shieldGauge->Show(player->ShieldValue(), player->MaxShieldValue);
    m_structGauge->Show(player->StructValue(), player->MaxStructValue);
}

void BuffStatusWidget::Describe(engine::Fields<BuffStatusWidget>& fields) {
    fields.Add<&BuffStatusWidget::m_buffIconRoot, &BuffStatusWidget::m_debuffIconRoot>();
}

// Debuffs that look alike share an icon, with their count: some deals bring the same one each time.
void BuffStatusWidget::OnLateFrame() {
    const auto& icons = m_debuffIconRoot->Children();
    const auto isSame = [](const auto& counted, auto* icon) { return counted == icon; };
    // Counts again only when the icons in the row, or their order, have changed.
    if (std::ranges::equal(m_countedDebuffs, icons, isSame)) return;
    m_countedDebuffs.assign(icons.begin(), icons.end());

    for (size_t i = 0; i < icons.size(); i++) {
        auto& node = *icons[i]->Find<PlayerBuffStateNode>();
        const auto isAlike = [&](engine::SceneObject* other) {
            return other->Find<PlayerBuffStateNode>()->Icon() == node.Icon();
        };
        // The first of those alike stands for all of them, and the others are hidden. For the
        // icons A, B, A the first A shows 2, B shows no count and the second A is inactive. Hidden
        // ones must stay among the children, since they are counted too.
        const bool isFirst = std::none_of(icons.begin(), icons.begin() + i, isAlike);
        icons[i]->SetActive(isFirst);
        if (isFirst) node.ShowCount(int(std::ranges::count_if(icons, isAlike)));
    }
}

// ---- The load

void WeightGaugeWidget::Describe(engine::Fields<WeightGaugeWidget>& fields) {
    using W = WeightGaugeWidget;
    fields.Add<&W::m_barFront, &W::m_WeightChangeImg, &W::m_text>();
}

void WeightGaugeWidget::UpdateCarryWeightBar() {
    if (const Player* player = Player::Current())
        ShowLoad(player->TotalMass(), player->CurMaxCarryWeight);
}

void WeightGaugeWidget::ShowLoad(int mass, int limit) {
    // OnLateFrame comes here every frame, so an unchanged load must not restart the filling.
    if (mass == m_mass && limit == m_limit) return;
    m_mass = mass;
    m_limit = limit;
    // A load of 12500 with a limit of 20000 reads "12.50 / 20.00", and the bar moves to 0.625.
    // Past the limit the text still gives the true load.
    m_text->SetText(fmt::format("{:.2f} / {:.2f}", mass / 1000.0, limit / 1000.0));
    m_filling.Kill();
    m_filling = engine::Tween(this).InRealTime();
    m_filling.To(FillOf(*m_barFront), float(mass) / float(limit), 0.65f);
}

void WeightGaugeWidget::MovePlayloadChanger(float expectedWeight, float expectedMaxPayload) {
    const float width = m_barFront->Place().Width();
    // Taken from the load last shown and not from the bar's fill, which may still be moving.
    const float present = std::min(float(m_mass) / float(m_limit), 1.0f) * width; // once it is full
    const float expected = std::min(expectedWeight / expectedMaxPayload, 1.0f) * width;
    m_WeightChangeImg->Object().SetActive(true);
    // The offsets count from the left and the right edge. On a bar 200 wide, going from 0.5 to
    // 0.75 gives 100 and -50, a strip from 100 to 150. It is red where the share grows and white
    // where it shrinks or stays. Both ends stop at the full width, so a change wholly beyond the
    // limit leaves a strip of no width.
    m_WeightChangeImg->Place().SetOffsets({std::min(expected, present), 0},
                                          {std::max(expected, present) - width, 0});
    m_WeightChangeImg->SetColor(expected > present ? engine::Color{1, 0, 0, 1} : engine::k_white);
}

void WeightGaugeWidget::ClosePayloadChanger() { m_WeightChangeImg->Object().SetActive(false); }

// ---- At the mecha

void MechaHud::OnFirstFrame() {
    Object().Find<engine::Canvas>()->SetCamera(&CameraManager::Instance()->UI3dCamera());
}

void WorldSpaceStatusBar::Describe(engine::Fields<WorldSpaceStatusBar>& fields) {
    using B = WorldSpaceStatusBar;
    fields.Add<&B::m_shieldValueGauge, &B::m_StructValueGauge, &B::m_statusBarAutoHideTime>();
}

void WorldSpaceStatusBar::OnFirstFrame() {
    Player::ForEachPlayer(this, [this](Player& player) {
        for (auto* points : {&player.ListenableShieldValue, &player.ListenableStructValue})
            points->OnValueChanged.Connect(this, [this, &player](int, int) {
                // Changes to the points of a dead player do not bring the bars back.
                if (player.IsAlive()) ShowForAWhile();
            });
        ShowPointsOf(player);
    });
    const auto hide = [this] { Object().SetActive(false); };
    SceneCurtainCtrl::OnBeginPlayerDeathShow.Connect(this, hide);
    MainLevelScene::OnEnterBornPlace.Connect(this, hide);
    // Begins hidden; from here on a change of shield or structure brings the bars up.
    hide();
}

void WorldSpaceStatusBar::OnLateFrame() {
    if (const Player* player = Player::Current()) ShowPointsOf(*player);
}

void WorldSpaceStatusBar::ShowPointsOf(const Player& player) {
    m_shieldValueGauge->Show(player.ShieldValue(), player.MaxShieldValue);
    m_StructValueGauge->Show(player.StructValue(), player.MaxStructValue);
}

void WorldSpaceStatusBar::ShowForAWhile() {
    // Points that change at the born place, as by healing after a run, must not bring up the bars
    // that the return has just hidden.
    if (MainLevelScene::Instance()->GamePart() == PartOfGame::AtBornPlace) return;
    Object().SetActive(true);
    // The old timer is stopped first, so the time counts from the latest change. Otherwise an
    // earlier timer would hide the bars too soon.
    m_statusBarAutoHideTimer.Stop();
    // The object can still be inactive after SetActive(true), if something above it is; then no
    // timer is started.
    if (Object().Active()) m_statusBarAutoHideTimer = Start(HideLater());
}

engine::Routine WorldSpaceStatusBar::HideLater() {
    co_await engine::Seconds(double(m_statusBarAutoHideTime));
    Object().SetActive(false);
}
