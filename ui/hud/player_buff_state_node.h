#pragma once

#include "engine/component.h"
#include "engine/tween/tween.h"

#include <string>

namespace engine {
class Image;
class Label;
class Picture;
} // namespace engine

// One icon in the rows below the player's bars: a buff, a debuff or the cooldown of a passive. It
// empties as its time passes, and may show a count. Who spawns it despawns it.
class PlayerBuffStateNode : public engine::Component {
public:
    enum class Row { Buffs, Debuffs, Cooldowns };

    static void Describe(engine::Fields<PlayerBuffStateNode>& fields);

    // At the end of its row, and full. Absent where there is no HUD.
    static PlayerBuffStateNode* Spawn(Row row, const engine::Picture* icon);

    const engine::Picture* Icon() const;

    void InitNode(engine::SceneObject& parentNode, const engine::Picture* icon);
    void InitNode(engine::SceneObject& parentNode, const std::string& defValue,
                  const engine::Picture* icon);
    void ChangeText(const std::string& targetText); // swells when it is another one
    void ShowCount(int count); // of those it stands for; of one, its own text is left alone
    void ChangeIconFillAmount(float targetValue);

private:
    engine::Ref<engine::Image> BackIcon, FrontIcon;
    engine::Ref<engine::Label> RelText;
    bool m_showsCount = false;
    engine::Tween m_swelling;
};
