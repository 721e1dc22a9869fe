/*
 * Runs the small icons for buffs, debuffs and cooldowns. Spawn picks the row, takes a node from
 * the UI pool and hands it to InitNode, which puts it into a plain state. After that its owner
 * drives the fill and the text, while ShowCount lays a count over the text when several alike
 * share one icon.
 */
#include "ui/hud/player_buff_state_node.h"

#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/hud/status_widgets.h"
#include "ui/manager/ui_manager.h"

void PlayerBuffStateNode::Describe(engine::Fields<PlayerBuffStateNode>& fields) {
    using N = PlayerBuffStateNode;
    fields.Add<&N::BackIcon, &N::FrontIcon, &N::RelText>();
}

// Null without a UIManager, so callers must check the result before they use it.
PlayerBuffStateNode* PlayerBuffStateNode::Spawn(Row row, const engine::Picture* icon) {
    const UIManager* ui = UIManager::Find();
    if (!ui) return nullptr;
    const auto& rows = Kelvane::Widget::Get<BuffStatusWidget>();
    engine::SceneObject& parent = row == Row::Buffs     ? rows.BuffIconRoot()
                                  : row == Row::Debuffs ? rows.DebuffIconRoot()
                                                        : *ui->PlayerPAbCDStateRoot;
    auto* node = ui->UIPool().Spawn(*ui->PlayerBuffStateNodePre).Find<PlayerBuffStateNode>();
    node->InitNode(parent, icon);
    return node;
}

const engine::Picture* PlayerBuffStateNode::Icon() const { return FrontIcon->Picture(); }

void PlayerBuffStateNode::InitNode(engine::SceneObject& parentNode, const engine::Picture* icon) {
    Object().SetParent(&parentNode, engine::Keep::Nothing);
    BackIcon->SetPicture(icon);
    FrontIcon->SetPicture(icon);
    // The node comes from a pool and may have served before. Fill, text and count flag are set
    // back here, or the last use would show through.
    FrontIcon->SetFillAmount(1);
    RelText->SetEnabled(false);
    m_showsCount = false;
}

void PlayerBuffStateNode::InitNode(engine::SceneObject& parentNode, const std::string& defValue,
                                   const engine::Picture* icon) {
    InitNode(parentNode, icon);
    RelText->SetEnabled(true);
    RelText->SetText(defValue);
}

void PlayerBuffStateNode::ChangeText(const std::string& targetText) {
    RelText->SetEnabled(true);
    if (RelText->Text() == targetText) return;
    RelText->SetText(targetText);

    const auto back = ScaleOf(BackIcon->Object()), front = ScaleOf(FrontIcon->Object());
    // The running swell is stopped first, so that two tweens never pull at the same scales. The
    // new one starts from the present size, grows to 1.3 and returns to 1.
    m_swelling.Kill();
    m_swelling = engine::Tween(this);
    m_swelling.To(back, 1.3f, 0.5f).With(front, 1.3f, 0.5f).To(back, 1, 0.1f).With(front, 1, 0.1f);
}

void PlayerBuffStateNode::ShowCount(int count) {
    // The old flag tells whether the text was a count. Going from 3 to 1 hides the "3"; a 1 that
    // follows no count leaves the node's own text as it is.
    const bool showedCount = std::exchange(m_showsCount, count > 1);
    if (m_showsCount)
        ChangeText(std::to_string(count));
    else if (showedCount)
        RelText->SetEnabled(false);
}

void PlayerBuffStateNode::ChangeIconFillAmount(float targetValue) {
    FrontIcon->SetFillAmount(targetValue);
}
