/*
 * Fills a box with a text and an optional picture, through two child components that are bound at
 * creation.
 */
#include "ui/text/image_text_box.h"

#include "engine/fields.h"
#include "engine/ui/bind_children.h"

using namespace engine;

void ImageTextBox::Describe(Fields<ImageTextBox>& fields) {
    fields.Add<&ImageTextBox::m_RelImg, &ImageTextBox::m_RelText>();
}

void ImageTextBox::OnCreate() { BindChildren(*this); }

void ImageTextBox::SetContent(std::string_view text) {
    // The box may be filled again and again, so a picture from the last content has to go.
    m_RelImg->Object().SetActive(false);
    m_RelText->SetText(text);
}

void ImageTextBox::SetContent(const Picture& sprite, std::string_view text) {
    m_RelImg->Object().SetActive(true);
    m_RelImg->SetPicture(&sprite);
    m_RelText->SetText(text);
}
