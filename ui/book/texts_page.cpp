/*
 * Shows one long text in three languages side by side, with a row of sample numbers below in
 * several fonts, sizes and colours. AddParagraph puts a wrapping label on a card from a template,
 * while AddNumber sets a bare label straight on the page.
 */
#include "ui/book/texts_page.h"

#include "engine/content/catalogue.h"
#include "engine/localization/localized_table.h"
#include "engine/templates.h"
#include "engine/ui/label.h"

using namespace engine;

static void AddParagraph(SceneObject& page, Vec2 place, const std::string& text) {
    SceneObject& card =
        Instantiate(Catalogue::Get().LoadTemplate("UiFramework/Pieces/Card"), &page);
    Rectangle::Of(card).SetAnchoredPosition(place);
    Rectangle::Of(card).SetSize({560, 480});
    auto& label = SceneObject::Create("Text", &card).Add<Label>();
    label.Place().Fill(36);
    label.SetWraps(true);
    label.SetFontSize(26);
    label.SetAlign(TextAlign::Left, TextHeight::Top);
    label.SetText(text);
}

static void AddNumber(SceneObject& page, Vec2 place, const char* font, float size,
                      const char* text) {
    // The text doubles as the name of the object, tags included.
    auto& label = SceneObject::Create(text, &page).Add<Label>();
    label.SetFont(&Catalogue::Get().Load<Font>(font));
    label.SetFontSize(size);
    label.SetAlign(TextAlign::Center);
    label.SetText(text);
    label.Place().SetSize({320, 100});
    label.Place().SetAnchoredPosition(place);
}

void BuildTextsPage(SceneObject& page) {
    const auto& texts = Catalogue::Get().Load<LocalizedTable>("Texts/TitleTexts");
    // The cast comes before the subtraction, which would wrap round for language 0 in an unsigned
    // type. The cards stand at x = -600, 0 and 600; being 560 wide, they leave gaps of 40.
    for (size_t language = 0; language < 3; language++)
        AddParagraph(page, {float(language) * 600 - 600, 90},
                     StringTable(texts, language)["隐私提示详情"]);
    AddNumber(page, {-600, -260}, "Fonts/Rimmed", 36, "38");
    AddNumber(page, {-300, -260}, "Fonts/Crit", 48, "<color=#ffd84a>124!</color>");
    AddNumber(page, {0, -260}, "Fonts/Rimmed", 36, "<color=#5cf2ff>+12</color>");
    AddNumber(page, {300, -260}, "Fonts/Rimmed", 40,
              "<sprite=IconGroup/DizedevEmblem> <color=#f6c544>300</color>");
    AddNumber(page, {600, -260}, "Fonts/Bold", 40, "装甲 <size=56>+12%</size>");
}
