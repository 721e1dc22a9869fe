#pragma once

#include "data/definitions/enums.h"
#include "ui/hud/battle/basic_battle_info_ui.h"

enum class TypeOfDmgInfo { NormalDamage, CriticDamage, NormalHeal, String };

// A label that grows and rises, fades on the second half of its way and goes back to its pool. Its
// look follows from its age alone, so a hit costs neither tweens nor memory.
class FloatingText : public BasicBattleInfoUI {
public:
    static void Describe(engine::Fields<FloatingText>& fields);

    engine::Ref<engine::Label> MyText; // may be given another colour

    void OnFrame() override;

protected:
    void BeginToFloat(std::string_view text);
    void KeepReadable(); // from its next life on
    virtual float ScaleAt(float age) const;
    virtual void Rise(float part) = 0;

    float TargetScaleTimes = 1.5f;
    float ScaleTime = 0.8f;
    float DisOnYAxis = 50;
    float MoveTime = 1;

private:
    double m_bornAt = 0;
    bool m_wasKeptReadable = false;
};

// Damage, a repair or a message above an actor.
class BattleInfoText : public FloatingText {
public:
    static void Describe(engine::Fields<BattleInfoText>& fields);

    void StartLife(TypeOfDmgInfo infoType, int value);
    void StartLife(TypeOfDmgInfo infoType, std::string_view str);

private:
    void ChangeTextColor(TypeOfDmgInfo infoType);
    float ScaleAt(float age) const override;
    void Rise(float part) override;

    engine::Ref<const engine::Font> NormalFont, CritFont;
    int NormalFontSize = 28;
    int CritFontSize = 28;
    float m_spread = 0; // how far a number may drift to the side

    bool m_isCritical = false;
    engine::Vec2 m_way;
};

// Money that comes or goes, with its icon. It rises by units of the world.
class CurrencyInfoTip : public FloatingText {
public:
    static void Describe(engine::Fields<CurrencyInfoTip>& fields);

    CurrencyInfoTip() { DisOnYAxis = 0.5f; }
    void StartLife(ZoDirovu::CurrencyType type, int value);

private:
    void Rise(float part) override;

    engine::Ref<engine::SceneObject> SecDataSprite, HESprite;
    engine::Color SecDataColor, HEColor;

    engine::Vec2 m_start;
};
