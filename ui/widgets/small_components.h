#pragma once

#include "engine/ui/dropdown.h"
#include "engine/ui/layout.h"
#include "ui/widgets/custom_button.h"

namespace engine {
class Animator;
class Camera;
class ParticleEmitter;
} // namespace engine

// An answer in a conversation.
class CustomDialogOptionBtn : public CustomButton {
public:
    void OnPointerEnter(engine::Pointer& pointer) override;
};

class DialogueChoiceBox : public CustomButton {
public:
    int AssignedIndex() const { return m_assignedIndex; }
    void AssignCommentIndex(int index) { m_assignedIndex = index; }

private:
    int m_assignedIndex = 0;
};

// Who speaks, and what.
class DialogueContainer : public engine::Component {
public:
    static void Describe(engine::Fields<DialogueContainer>& fields);
    void OnCreate() override;

    engine::Ref<engine::Image> TalkerHeadIcon;
    engine::Ref<engine::Label> TalkerName, Comment;
};

// Its list lies above whatever is around it.
class CustomDropDown : public engine::Dropdown {
protected:
    engine::SceneObject& CreateDropdownList(engine::SceneObject& source) override;
};

// An image that is gone when its animation has ended, which calls "Close".
class AnimEventClose : public engine::Component {
public:
    static void Describe(engine::Fields<AnimEventClose>& fields);
    void Close();
    void OnDisable() override { Close(); }

private:
    engine::Ref<engine::Animator> Anim;
    engine::Ref<engine::Image> Img;
};

class ContentSizeFitterInt : public engine::FitContent {};

// Sparks where a finger comes down.
class ClickPosParticle : public engine::Component {
public:
    static void Describe(engine::Fields<ClickPosParticle>& fields);

private:
    engine::Ref<engine::ParticleEmitter> m_ClickPosParticle;
    engine::Ref<engine::Camera> m_TargetCamera;
};

// Abilities that belong to a style of play.
class StyleButton : public engine::Component {
public:
    static void Describe(engine::Fields<StyleButton>& fields);
    std::vector<engine::Ref<engine::SceneObject>> ActionList;
};
class StyleManager : public engine::Component {};
