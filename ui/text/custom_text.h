#pragma once

#include "engine/ui/label.h"

// A plain text without tags that breaks its lines anew, so that none begins with a mark, opening
// ones included, and no number is parted from its percent sign.
class CustomText : public engine::Label {
public:
    static void Describe(engine::Fields<CustomText>& fields);

    // One pass over a text whose lines begin at these characters. Gives it back with other line
    // breaks, or unchanged when nothing is left to do.
    static std::u32string MClearUpExplainMode(std::u32string_view text,
                                              std::span<const size_t> MExplainTextLine);

    void OnLateFrame() override;

private:
    std::string m_givenText;
    std::string m_clearedText;
    float m_clearedWidth = 0;
};
