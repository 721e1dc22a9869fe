#pragma once

#include "data/tables/icon_manager.h"
#include "ui/hud/battle/basic_battle_info_ui.h"

#include <array>

namespace engine {
class Animator;
class Group;
class Image;
} // namespace engine

class BehavAvatar;

// A fill with a pale one behind it that follows slowly, so that a hit shows as a shrinking piece.
class TrailedFill {
public:
    static void Describe(engine::Fields<TrailedFill>& fields);

    float Rate() const;

    void Place(float left, float width);
    void Set(float rate);
    void Set(int points, int most) { Set(most > 0 ? float(points) / float(most) : 0); }
    void SetWithTrail(float rate, float seconds);
    void Update();

private:
    engine::Ref<engine::Image> fill;
    engine::Ref<engine::Image> trail; // may be absent

    float m_trailFrom = 0;
    float m_seconds = 0; // 0 while the trail rests
    double m_since = 0;
};

// Plays the break of a shield whose bar is about to fall to nothing.
void ShowBreakOf(const TrailedFill& shield, float newRate, engine::Animator* effect);

// Structure and shield above an enemy or automaton, with icons for what has changed its stats and a
// pip for each layer of its flames. The actor tells it of every change.
class BehavAvaHPBar : public BasicBattleInfoUI {
public:
    using IconForBehavAva = ZoDirovu::Data::IconManager::IconForBehavAva;
    enum class TypeOfFollowAva { FollowAvaHeadHpBarPos, Fixed };

    static void Describe(engine::Fields<BehavAvaHPBar>& fields);

    float ShownAlpha() const; // 0 while it is hidden or has faded

    virtual void InitBehavAvaHPBar(BehavAvatar& ava);

    virtual void UpdateShieldBar(float targetRate);
    virtual void UpdateStructBar(float targetRate);
    void UpdateShieldBarWithoutAnim(float targetRate) { ShieldBar.Set(targetRate); }
    void UpdateStructBarWithoutAnim(float targetRate) { StructBar.Set(targetRate); }
    void UpdateDotLayerTips(int dotTipNum);
    void RemoveAllDotTip();
    // Above 0 the stat is raised, below 0 lowered.
    void CheckBuffIcon(IconForBehavAva buffIconType, float function);

    void DirectToggle(bool isShown);
    void SetHPBarVisible(); // as far as the display type allows
    void SetHPBarInvisible();

    void OnLateFrame() override;
    void OnDespawned() override;

protected:
    virtual void InitAllBar();
    void FillFromAvatar();
    void TotalUpdateHPBar();
    void Fade(double since);

    engine::SpawnRef<BehavAvatar> MyBehavAva;
    TrailedFill ShieldBar, StructBar;

private:
    using Spawned = engine::SpawnRef<engine::SceneObject>;
    using Icons = std::array<Spawned, size_t(IconForBehavAva::Invincible) + 1>;

    void SetShown(bool isShown);
    void ShowIcon(Spawned& icon, bool isShown, const engine::SceneObject* pre,
                  engine::SceneObject* row);

    TypeOfFollowAva FollowAvaType{};
    bool AlwaysDisplay = false;
    float HpBarFallEffectTime = 1.2f;
    engine::Ref<engine::Group> FadGroup;
    engine::Ref<engine::SceneObject> DotLayerTipPre, DotTipParent;
    engine::Ref<engine::SceneObject> BuffIconPos, DebuffPos;

    std::vector<Spawned> LitDotTipList;
    Icons m_SpawnedBuffIconDic, m_SpawnedDebuffIconDic;
    double m_fadesFrom = engine::k_never;
};

// Its fills lie where the template has them.
class EnemyHPBar : public BehavAvaHPBar {
public:
    static void Describe(engine::Fields<EnemyHPBar>& fields);

    void InitBehavAvaHPBar(BehavAvatar& ava) override;
    void UpdateShieldBar(float targetRate) override;
    void UpdateTextLab(int armorValue, int structValue, float spd);

protected:
    void InitAllBar() override;

private:
    engine::Ref<engine::Animator> ShieldBreakEffect;
    engine::Ref<engine::Label> Lab_Hp; // for developers
};

class AutomataHpBar : public BehavAvaHPBar {};
