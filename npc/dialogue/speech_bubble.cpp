/*
 * Lays out a speech bubble and keeps it beside its speaker. The setters only store text, width,
 * portrait and options; OnLateFrame then measures them with ArrangePanel, finds the speaker on the
 * canvas, lets PlaceBubble choose a spot and eases the plate towards its full size. Line and
 * options share m_width, so the later call decides it. The placing functions at the top are free
 * of state and work in canvas units from the middle of the screen.
 */
#include "npc/dialogue/speech_bubble.h"

#include "engine/fields.h"
#include "engine/tween/curve.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/stage/camera_manager.h"
#include "npc/dialogue/support_singletons.h"
#include "ui/widgets/custom_button.h"

#include <algorithm>
#include <fmt/core.h>

using engine::Rect;
using engine::Rectangle;
using engine::SceneObject;
using engine::Vec2;

static constexpr float k_pointerLength = 30;
static constexpr float k_pointerFromCorner = 56;
static constexpr float k_bubbleGap = 16; // between portrait, line and options
static constexpr float k_optionGap = 4;
static constexpr float k_narrowestLine = 160;
static constexpr float k_bareMargin = 12; // around a line without a portrait
static constexpr float k_growthTime = 0.15f;
static constexpr Vec2 k_collapsed{20, 20};

// In units of the world.
static constexpr float k_usualHeight = 2.2f;
static constexpr float k_speakerRadius = 0.9f;

// The middle of the two limits when there is no room between them.
static float KeptBetween(float value, float least, float most) {
    return least > most ? (least + most) / 2 : std::clamp(value, least, most);
}

// The margin is held on each axis by itself. With half a bubble as margin, one that is too wide
// for the area is centred across it but still kept inside vertically.
static Vec2 KeptInside(Vec2 point, const Rect& area, Vec2 margin) {
    return {KeptBetween(point.x, area.min.x + margin.x, area.max.x - margin.x),
            KeptBetween(point.y, area.min.y + margin.y, area.max.y - margin.y)};
}

static BubblePlace PointingAt(Vec2 target, const Rect& area) {
    // Keeps the pointer away from the corners, even if the target lies beyond them.
    const Vec2 along = KeptInside(target, area, {k_pointerFromCorner, k_pointerFromCorner});
    // The sides come first: only a target straight above, below or within the bubble gets a
    // pointer on the top or bottom edge.
    if (target.x > area.max.x) return {area, {area.max.x, along.y}, 90};
    if (target.x < area.min.x) return {area, {area.min.x, along.y}, -90};
    if (target.y > area.Center().y) return {area, {along.x, area.max.y}, 180};
    return {area, {along.x, area.min.y}, 0};
}

BubblePlace PlaceBubble(Vec2 size, const BubbleSpeaker& speaker, const Rect& range, float spread) {
    const Vec2 half = size * 0.5f;
    Vec2 target = speaker.top;
    Vec2 middle{target.x * spread, target.y + k_pointerLength + half.y};

    // Goes beside the speaker only if the bubble would stick out at the top while the height it
    // would point at beside him is still below the range's upper edge.
    if (middle.y + half.y > range.max.y && target.y - speaker.radius < range.max.y) {
        // From the speaker to the bubble's far edge. With radius 50, pointer 30 and width 400 this
        // is 480, which puts the middle 280 away and leaves 80 clear.
        const float reach = speaker.radius + k_pointerLength + size.x;
        const float farEdge = target.x - speaker.facing * reach;
        const bool fitsBehind = farEdge >= range.min.x && farEdge <= range.max.x;
        // If the far edge would leave the range behind his back, the bubble goes towards the
        // middle of the screen instead.
        const float side = fitsBehind ? -speaker.facing : target.x > 0 ? -1 : 1;
        target.y -= speaker.radius;
        middle = {target.x + side * (reach - half.x), target.y};
    }
    // May push the bubble over its target near an edge, so the pointer is worked out afterwards
    // from the final area.
    middle = KeptInside(middle, range, half);
    return PointingAt(target, {middle - half, middle + half});
}

void SpeechBubble::Describe(engine::Fields<SpeechBubble>& fields) {
    using Self = SpeechBubble;
    fields.Add<&Self::Root, &Self::Bubble, &Self::BubblePointer, &Self::DisplayPanel,
               &Self::OptionPanel, &Self::NextIcon, &Self::Img_IconBg, &Self::Icon, &Self::m_line,
               &Self::OptionObject, &Self::DefaultWidth, &Self::IsBubbleFollow,
               &Self::BubbleSizeOffset, &Self::BubblePositionOffset, &Self::BubblePositionCurve,
               &Self::BubbleRangePosition, &Self::BubbleRangeSize, &Self::OptionColor>();
}

// ---- What is in it

bool SpeechBubble::IsShown() const { return Root->Object().ActiveSelf(); }
void SpeechBubble::SetShown(bool isShown) { Root->Object().SetActive(isShown); }
void SpeechBubble::ShowNextIcon(bool isShown) { NextIcon->Object().SetActive(isShown); }

void SpeechBubble::SetPortrait(const engine::Picture* portrait) { Icon->SetPicture(portrait); }

void SpeechBubble::ShowLine(std::string_view text, float width, bool mayHavePortrait) {
    m_width = width > 0 ? width : DefaultWidth;
    m_line->SetText(text);
    m_line->RestoreCorners();
    m_mayHavePortrait = mayHavePortrait;
}

void SpeechBubble::Shake(float strength, float seconds) {
    m_shake.Kill();
    // A shake that was cut short may have left Root off its place, and the next one must start
    // from rest.
    Root->SetAnchoredPosition({});
    m_shake = engine::Tween(this).To(ShakeOf(Root->Object(), strength), 1, seconds);
}

void SpeechBubble::MakeRoomForOptions(int count, float width) {
    // Comes first, because it resets the count and hides the panel that are set below.
    RemoveOptions();
    m_optionCount = count;
    m_width = width > 0 ? width : DefaultWidth;
    OptionPanel->Object().SetActive(true);
}

CustomButton& SpeechBubble::AddOption(std::string_view text) {
    // Taken before the new entry is stored, so the first option stands at 0 and each next one a
    // height and a gap lower.
    const size_t index = OptionGameObject.size();
    SceneObject& entry = CorvalaSupport::ResMgr::Copy(*OptionObject);
    entry.SetName(fmt::format("Option {}", index));
    entry.SetParent(&OptionPanel->Object(), engine::Keep::LocalPose);
    auto& place = Rectangle::Of(entry);
    place.SetAnchoredPosition({0, -float(index) * (place.Height() + k_optionGap)});

    auto& label = *entry.FindBelow<engine::Label>();
    label.SetText(text);
    // Read from the fresh copy, before Highlight can colour it.
    DefaultColor = label.Color();
    return *OptionGameObject.emplace_back(entry.Find<CustomButton>());
}

// An index that no option has, such as -1, leaves all of them unchosen.
void SpeechBubble::Highlight(int option) {
    for (int i = 0; const auto& entry : OptionGameObject) {
        const bool isChosen = i++ == option;
        entry->ChangeButtonState(CustomButton::TARGET_STATE::ON_CHOOSEN, isChosen);
        entry->Object().FindBelow<engine::Label>()->SetColor(isChosen ? OptionColor : DefaultColor);
    }
}

void SpeechBubble::RemoveOptions() {
    // The member list is already empty when the first entry is destroyed.
    for (const auto& entry : std::exchange(OptionGameObject, {})) {
        entry->Object().SetActive(false);
        entry->Object().Destroy();
    }
    m_optionCount = 0;
    OptionPanel->Object().SetActive(false);
}

void SpeechBubble::Close() {
    RemoveOptions();
    ShowLine("", 0, false);
    ShowNextIcon(false);
    SetShown(false);
    m_shake.Kill();
    Root->SetAnchoredPosition({});
    Follow(nullptr, nullptr);
    // Needed as well, since Follow returns early when there was no speaker before.
    Collapse();
}

// Gives the size of all that is in it.
Vec2 SpeechBubble::ArrangePanel() {
    const bool hasPortrait = m_mayHavePortrait && Icon->Picture();
    Img_IconBg->Object().SetActive(hasPortrait);
    const float indent = hasPortrait ? Img_IconBg->Width() + k_bubbleGap : k_bareMargin;
    const Vec2 text = m_line->PreferredSize(m_width);
    // Options take the full width; a line alone shrinks to its text, down to the narrowest width.
    const float width = m_optionCount > 0 ? m_width : std::max(text.x + 1, k_narrowestLine);
    const float height =
        hasPortrait ? std::max(text.y, Img_IconBg->Height()) : text.y + 2 * k_bareMargin;
    m_line->Place().SetAnchoredPosition({indent, 0});
    // The label keeps the width it was measured with, even where the panel is narrower.
    m_line->Place().SetSize({m_width, height});

    Vec2 size{indent + width + (hasPortrait ? 0 : k_bareMargin), height};
    if (m_optionCount > 0) {
        const float above = m_line->Text().empty() ? 0 : height + k_bubbleGap;
        const float each = Rectangle::Of(*OptionObject).Height() + k_optionGap;
        OptionPanel->SetAnchoredPosition({0, -above});
        // The last option has no gap below it: three of height 40 under a line of 54 give 70 + 3 *
        // 44 - 4 = 198.
        size.y = above + float(m_optionCount) * each - k_optionGap;
    }
    DisplayPanel->SetSize(size);
    return size;
}

// ---- Where it stands

static const SceneObject* FindBubblePoint(const SceneObject& object) {
    if (object.Name() == "BubblePoint") return &object;
    for (const SceneObject* child : object.Children())
        if (const SceneObject* found = FindBubblePoint(*child)) return found;
    return nullptr;
}

void SpeechBubble::Follow(const SceneObject* speaker, const SceneObject* listener) {
    // Set before the early return, so the same speaker can turn to somebody else without the
    // bubble growing anew.
    m_listener = listener;
    if (std::exchange(LastFollow, speaker) == speaker) return;
    m_bubblePoint = speaker ? FindBubblePoint(*speaker) : nullptr;
    Collapse();
}

void SpeechBubble::Collapse() {
    if (IsBubbleFollow) Bubble->SetSize(k_collapsed);
    // The speed of the last growth must not carry over into the next.
    m_growth = {};
}

// Needs a speaker and a camera, which OnLateFrame checks. The radius is the distance between two
// points as seen, so it follows the camera's zoom.
BubbleSpeaker SpeechBubble::SpeakerOnScreen() const {
    const auto seenAt = [this](Vec2 place) {
        const Vec2 pixel = CameraManager::Instance()->MainCamera().ToScreen({place, 0});
        return Object().ToLocal(engine::Canvas::Of(Object())->ToWorld(pixel));
    };
    const Vec2 feet = LastFollow->Position().XY();
    const Vec2 top = m_bubblePoint ? m_bubblePoint->Position().XY() : feet + Vec2{0, k_usualHeight};
    return {.top = seenAt(top) + BubblePositionOffset,
            .radius = seenAt(top + Vec2{k_speakerRadius, 0}).x - seenAt(top).x,
            .facing = m_listener && m_listener->Position().x > feet.x ? 1.0f : -1.0f};
}

void SpeechBubble::OnLateFrame() {
    if (!IsShown()) return;
    const Vec2 size = ArrangePanel() + BubbleSizeOffset;
    BubblePointer->Object().SetActive(IsBubbleFollow);
    if (!IsBubbleFollow) return;

    // Otherwise the last place stays, or the one given to StandAt.
    if (LastFollow && CameraManager::Find()) m_standsAt = SpeakerOnScreen();
    const Vec2 screen = Rectangle::Of(Object()).Size();
    const Vec2 reach = screen * BubbleRangeSize * 0.5f;
    // The curve is read from 0 at the left edge of the screen to 1 at the right: on a width of
    // 1920, x = 480 reads it at 0.75.
    const float spread = BubblePositionCurve->At(m_standsAt.top.x / screen.x + 0.5f);
    const auto [area, pointer, angle] = PlaceBubble(
        size, m_standsAt, {BubbleRangePosition - reach, BubbleRangePosition + reach}, spread);

    const Vec2 fromCorner = pointer - area.min;
    // With the pivot at the pointer, the plate grows out of that point while its tip stays still.
    // A pointer 100 along a width of 400 gives 0.25.
    Bubble->SetPivot({fromCorner.x / size.x, fromCorner.y / size.y});
    Bubble->SetAnchoredPosition(pointer);
    Bubble->SetSize(engine::SmoothDamp(Bubble->Size(), size, m_growth, k_growthTime, FrameTime()));
    BubblePointer->SetAnchoredPosition(pointer);
    BubblePointer->Object().SetLocalAngle(angle);
}
