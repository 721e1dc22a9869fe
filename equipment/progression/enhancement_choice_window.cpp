/*
 * Shows a handful of enhancements as cards and applies the one that the player confirms. On
 * entering, SpawnItem asks the NPC provider for ids and turns them into buttons; pressing a card
 * unlocks the confirm button, which applies the card, plays an effect on the mecha and leaves.
 * Leaving clears the cards and the pressed one.
 */
#include "equipment/progression/enhancement_choice_window.h"

#include "actors/player/player.h"
#include "data/tables/level_enhancement_data.h"
#include "engine/fields.h"
#include "equipment/progression/enhancement_providers.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"

void ItemLikeEnhanceChoiceBtn::Describe(engine::Fields<ItemLikeEnhanceChoiceBtn>& fields) {
    fields.Base<CustomButton>();
    fields.Add<&ItemLikeEnhanceChoiceBtn::m_labDesc, &ItemLikeEnhanceChoiceBtn::m_icon>();
}

void ItemLikeEnhanceChoiceBtn::RefreshView() {
    const auto& table = ZoDirovu::Data::LevelEnhancementData::Instance();
    // A card must have its id before it is refreshed: value() throws on an empty one.
    m_icon->SetPicture(table.Fixed().At(Id().value())->icon.Get());
    m_labDesc->SetText(table.Localized().At(Id().value())->desc);
}

void ItemLikeEnhanceChoiceWindow::Describe(engine::Fields<ItemLikeEnhanceChoiceWindow>& fields) {
    using W = ItemLikeEnhanceChoiceWindow;
    fields.Base<Window>();
    fields.Add<&W::m_inSelectNum, &W::m_confirmBtn, &W::m_itemLikeEnhancementBtnPrefab,
               &W::m_selectBtnRoot, &W::m_buffAddEffectPre>();
}

void ItemLikeEnhanceChoiceWindow::OnCreate() {
    Window::OnCreate();
    m_confirmBtn->OnClicked.Connect(this, &ItemLikeEnhanceChoiceWindow::HandleOnClickConfirmBtn);
    // The list view is built once and refilled at each entry. Its click handler is what unlocks
    // the confirm button.
    m_SpawnedEnhanceBtns.emplace(*m_selectBtnRoot, *m_itemLikeEnhancementBtnPrefab, true, 0,
                                 OnEachClick<ItemLikeEnhanceChoiceBtn>(
                                     [this](auto&) { m_confirmBtn->SetInteractable(true); }));
}

void ItemLikeEnhanceChoiceWindow::SpawnItem() {
    const auto offer = NPCEnhancementProvider::Instance().PickDropableIds(m_inSelectNum);
    m_SpawnedEnhanceBtns->UpdateViewData({offer.begin(), offer.end()});
    m_confirmBtn->SetInteractable(offer.empty()); // then it is only the way out
}

void ItemLikeEnhanceChoiceWindow::ClearItem() {
    // The pressed card is kept for the whole class and not in this window, so it is cleared too,
    // or the next offer could start with an old choice.
    ItemLikeEnhanceChoiceBtn::Clear();
    m_SpawnedEnhanceBtns->Clear();
}

void ItemLikeEnhanceChoiceWindow::HandleOnClickConfirmBtn() {
    // With an empty offer no card can be pressed, and the button just closes the window.
    if (const auto* card = ItemLikeEnhanceChoiceBtn::CurrentPressed()) {
        // The task isn't awaited: the window leaves and the effect plays while the enhancement may
        // still be loading.
        NPCEnhancementProvider::Instance().Apply(*card->Id());
        ShowOnTheMecha();
    }
    Leave();
}

void ItemLikeEnhanceChoiceWindow::ShowOnTheMecha() const {
    Player& mecha = *Player::Current();
    auto& effect = *MainLevelScene::EffectPool()
                        .Spawn(*m_buffAddEffectPre, mecha.VEffectTrans_Top->Position())
                        .Find<EffectAnimObj>();
    effect.SyncRenderSortWithAnObj(mecha);
    // The effect is spawned at the mecha's top point and then bound to it, so it stays with a
    // mecha that moves.
    effect.StarttoFollowTrans(*mecha.VEffectTrans_Top);
}
