#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"

// A text, with a picture if there is one.
class ImageTextBox : public engine::Component {
public:
    static void Describe(engine::Fields<ImageTextBox>& fields);

    void SetContent(std::string_view text);
    void SetContent(const engine::Picture& sprite, std::string_view text);

    void OnCreate() override;

private:
    engine::Ref<engine::Image> m_RelImg;
    engine::Ref<engine::Label> m_RelText;
};
