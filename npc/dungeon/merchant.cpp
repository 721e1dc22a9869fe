/*
 * Answers the dialogue's questions, picks the graph he speaks by occasion, and moves him and his
 * sign along with the talk. ArticleDisplay and CloseSellPanel both go through GetArticleNode,
 * which searches the configured articles and throws if none fits. The farewell depends on
 * BuyAnythingThisTime, which is cleared as it is read.
 */
#include "npc/dungeon/merchant.h"

#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/tween/tween.h"
#include "game/flow/level/main_level_scene.h"
#include "npc/dialogue/dialog_manager.h"
#include "npc/dialogue/dialogue_graph.h"

using GraphSpace::DialogueGraph;

void MerchantNPC::St_Arti_MerchantNPC::Describe(engine::Fields<St_Arti_MerchantNPC>& fields) {
    fields.Add<&St_Arti_MerchantNPC::ArticleType, &St_Arti_MerchantNPC::NodeIndexList>();
}

void MerchantNPC::Describe(engine::Fields<MerchantNPC>& fields) {
    using M = MerchantNPC;
    fields.Base<BasicNPC>();
    fields.Add<&M::BuyAnythingThisTime, &M::LastTimeRemainedEIDList, &M::Neon,
               &M::MerChantNPCArticle, &M::m_IsFirstOpen>();
}

void MerchantNPC::Listen() {
    AnswerWithOutput("DecideMerchantWelcomeTip",
                     [] { return engine::Draws().IntBelow(0, k_welcomeTips); });
    AnswerWithOutput("WelcomeOrSaleOut", [] { return std::nullopt; });
    On("ShowGoods", [] {});
}

// ---- What he says

std::span<const BasicNPC::Graph> MerchantNPC::ArticlesOf(TypeOfArticle type) const {
    // The first entry of the type wins. The span looks into that entry's own list, so it must not
    // be kept across a change of the articles.
    for (const auto& [articleType, graphs] : MerChantNPCArticle)
        if (articleType == type) return graphs;
    return {};
}

DialogueGraph& MerchantNPC::GetArticleNode(TypeOfArticle type) const {
    // With no graphs for the type, the other overload throws whatever number was drawn.
    return GetArticleNode(type, engine::Draws().IntBelow(0, int(ArticlesOf(type).size())));
}

DialogueGraph& MerchantNPC::GetArticleNode(TypeOfArticle type, int index) const {
    const auto graphs = ArticlesOf(type);
    // The cast turns a negative index into a huge one, so one comparison catches both ends.
    if (size_t(index) >= graphs.size()) throw std::out_of_range("SOMETHING WRONG HERE");
    return *graphs[size_t(index)];
}

void MerchantNPC::ArticleDisplay(TypeOfArticle type, const engine::Picture* icon) {
    DialogManager::StartNPCDialog(GetArticleNode(type), this, icon);
}

void MerchantNPC::CloseSellPanel() {
    const bool hasSold = std::exchange(BuyAnythingThisTime, false);
    // Fetched before the camera and the animations are touched: if it throws, neither has changed.
    DialogueGraph& farewell =
        GetArticleNode(hasSold ? TypeOfArticle::Close_BuySomething : TypeOfArticle::Close_Gen);
    MainLevelScene::Instance()->ToggleCameraFollowPlayer(false, Object()); // until he has spoken
    if (hasSold)
        PlayThxAnim();
    else
        PlayTalk();
    DialogManager::StartNPCDialog(farewell, this, DialogIcon.Get());
    MeetThePlayerAnew();
}

// ---- He and his sign

void MerchantNPC::Gesture(const char* name) {
    // The lambda keeps the pointer, not the text, and runs again 0.1 s later, so name must live
    // that long, as string literals do.
    const auto set = [this, name](bool value) {
        for (const auto& animator : {MyAnimator, Neon})
            if (animator) animator->SetBool(name, value);
    };
    set(true);
    engine::Tween(this).Wait(0.1f).Then([set] { set(false); });
}

void MerchantNPC::PlayTalk() {
    // Stays set until ExitTalkingAnim clears it, unlike the flags of Gesture, which fall back by
    // themselves.
    if (Neon) Neon->SetBool("Talk", true);
}

void MerchantNPC::EnterTalkingAnim() {
    BasicNPC::EnterTalkingAnim();
    PlayTalk();
}

void MerchantNPC::ExitTalkingAnim() {
    BasicNPC::ExitTalkingAnim();
    if (Neon) Neon->SetBool("Talk", false);
}
