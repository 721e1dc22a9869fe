#pragma once

#include "engine/component.h"
#include "engine/drawing/draw_list.h"
#include "engine/tween/tween.h"

class CustomButton;
namespace engine {
class Curve;
class Image;
class Label;
class Picture;
class Rectangle;
} // namespace engine

// Somebody on the screen, in units of the canvas from its middle.
struct BubbleSpeaker {
    engine::Vec2 top;  // just above his head
    float radius = 0;  // that a bubble beside him keeps clear
    float facing = -1; // whom he talks to stands to his left (-1) or right (1)
};

struct BubblePlace {
    engine::Rect area;
    engine::Vec2 pointer; // on its edge
    float pointerAngle;   // 0 points down, 90 to the right
};

// Above the speaker, at this share of his distance from the middle of the screen; behind his back
// where there is no room above him. It never leaves the range, and its pointer faces him.
BubblePlace PlaceBubble(engine::Vec2 size, const BubbleSpeaker& speaker, const engine::Rect& range,
                        float spread);

// What is seen of a conversation: a line beside a portrait, the options below them, and the plate
// that grows around it all out of its pointer.
class SpeechBubble : public engine::Component {
public:
    static constexpr int k_order = 500; // when the camera has moved
    static void Describe(engine::Fields<SpeechBubble>& fields);

    bool IsShown() const;
    engine::Label& Line() const { return *m_line; }
    const std::vector<engine::Ref<CustomButton>>& Options() const { return OptionGameObject; }

    void SetPortrait(const engine::Picture* portrait); // or none
    // A width of 0 is the usual one. The portrait is there if the conversation has one.
    void ShowLine(std::string_view text, float width, bool mayHavePortrait);
    void ShowNextIcon(bool isShown);
    void Shake(float strength, float seconds);

    void MakeRoomForOptions(int count, float width);
    CustomButton& AddOption(std::string_view text);
    void Highlight(int option);
    void RemoveOptions();

    void SetShown(bool isShown);
    void Close(); // nothing stays

    // For a new speaker it grows anew.
    void Follow(const engine::SceneObject* speaker, const engine::SceneObject* listener);
    void StandAt(const BubbleSpeaker& speaker) { m_standsAt = speaker; }

    void OnCreate() override { Close(); }
    void OnLateFrame() override;

private:
    engine::Vec2 ArrangePanel();
    BubbleSpeaker SpeakerOnScreen() const;
    void Collapse();

    engine::Ref<engine::Rectangle> Root; // what is shaken
    engine::Ref<engine::Rectangle> Bubble, BubblePointer, DisplayPanel, OptionPanel, NextIcon;
    engine::Ref<engine::Rectangle> Img_IconBg;
    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Label> m_line;
    engine::Ref<engine::SceneObject> OptionObject;
    float DefaultWidth = 560;
    bool IsBubbleFollow = true;
    engine::Vec2 BubbleSizeOffset{40, 40};
    engine::Vec2 BubblePositionOffset;
    engine::Ref<const engine::Curve> BubblePositionCurve; // its spread, by where he stands
    engine::Vec2 BubbleRangePosition;
    engine::Vec2 BubbleRangeSize{0.95f, 0.92f}; // parts of the screen
    engine::Color OptionColor;

    engine::Color DefaultColor;
    std::vector<engine::Ref<CustomButton>> OptionGameObject;
    int m_optionCount = 0; // also those that are still to appear
    float m_width = 0;
    bool m_mayHavePortrait = false;
    engine::Ref<const engine::SceneObject> LastFollow, m_bubblePoint, m_listener;
    BubbleSpeaker m_standsAt;
    engine::Vec2 m_growth;
    engine::Tween m_shake;
};
