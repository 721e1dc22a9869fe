#pragma once

#include "npc/basic_npc.h"

// Greets the player with one of four hints. He has the manners of a shop, and nothing to sell.
class MerchantNPC : public BasicNPC {
public:
    enum class TypeOfArticle {
        BuySomething,
        Refresh,
        NotEnoughCash,
        Close_Gen,
        Close_BuySomething,
        Close_BuyAir,
        NoMoreGoods
    };

    // What he may say on one occasion.
    struct St_Arti_MerchantNPC {
        TypeOfArticle ArticleType{};
        std::vector<Graph> NodeIndexList;

        static void Describe(engine::Fields<St_Arti_MerchantNPC>& fields);
    };

    static constexpr int k_welcomeTips = 4;

    static void Describe(engine::Fields<MerchantNPC>& fields);

    bool BuyAnythingThisTime = false;
    std::vector<int> LastTimeRemainedEIDList; // what is still for sale, for the record of his room

    bool IsFirstOpen() const { return m_IsFirstOpen; }
    void SetIsFirstOpen(bool isFirst) { m_IsFirstOpen = isFirst; }

    // Both throw when there is no such graph.
    GraphSpace::DialogueGraph& GetArticleNode(TypeOfArticle type) const; // any of them
    GraphSpace::DialogueGraph& GetArticleNode(TypeOfArticle type, int index) const;
    void ArticleDisplay(TypeOfArticle type, const engine::Picture* icon);
    void CloseSellPanel();

    void PlayThxAnim() { Gesture("PlayThanks"); }
    void PlayFailActionAnim() { Gesture("ActionFail"); }
    void PlayTalk();
    void EnterTalkingAnim() override;
    void ExitTalkingAnim() override;

private:
    void Listen() override;
    std::span<const Graph> ArticlesOf(TypeOfArticle type) const;
    void Gesture(const char* name);

    engine::Ref<engine::Animator> Neon; // his sign
    std::vector<St_Arti_MerchantNPC> MerChantNPCArticle;
    bool m_IsFirstOpen = true;
};
