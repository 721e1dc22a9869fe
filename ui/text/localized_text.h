#pragma once

#include "engine/component.h"
#include "engine/routine.h"

// Gives the label on its object a text of a table, in the language of the game, and another one
// when that changes.
class LocalizedText : public engine::Component {
public:
    static void Describe(engine::Fields<LocalizedText>& fields);

    void OnCreate() override;
    void OnEnable() override;

private:
    engine::Routine ShowAtStart();
    void Show();

    std::string m_table; // in Texts/
    std::string m_entry;
};
