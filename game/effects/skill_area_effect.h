#pragma once

#include "engine/signal.h"
#include "game/effects/effect_anim_obj.h"

// A warning or skill area on the ground that fills up, and ends when it is full.
class SkillAreaEffect : public EffectAnimObj {
public:
    enum class TypeOfSkillArea { Rect, Circle };

    static void Describe(engine::Fields<SkillAreaEffect>& fields);

    engine::Signal<> OnFillCompleteEvent; // once; listeners come anew for each life

    void RefreshAreaData(); // after a change of the target size
    void StartToFillArea();

    void AssignSpriteRenderSort(int index) override;
    void OnDespawned() override;
    void OnFrame() override;

    TypeOfSkillArea SkillAreaType = TypeOfSkillArea::Rect;
    engine::Ref<engine::SpriteRenderer> RectFillSprite;
    engine::Ref<engine::SpriteRenderer> RectBaseSprite;
    float RectTargetWidth = 1;
    float RectTargetHeight = 1;
    engine::Ref<engine::SpriteRenderer> CircleFillSprite;
    engine::Ref<engine::SpriteRenderer> CircleBaseSprite;
    float CircleDefaultRadius = 4; // that its sprites are drawn for
    float CircleTargetRadius = 1;
    float TimeForFill = 1; // seconds
    float TargetFillAlpha = 0.17f;

protected:
    void InitSelfData() override;
    bool NeedsFrames() const override { return m_canFillFlag || EffectAnimObj::NeedsFrames(); }

    void RectAreaFill();
    void CircleAreaFill();

private:
    bool IsRect() const { return SkillAreaType == TypeOfSkillArea::Rect; }
    engine::SpriteRenderer* FillSprite() const;
    float TargetRadiusRate() const { return CircleTargetRadius / CircleDefaultRadius; }
    void CompleteFill();

    bool m_canFillFlag = false;
    float m_filled = 0; // part of the area
    engine::Tween m_circleAlphaTw;
};
