#pragma once

#include "engine/component.h"
#include "engine/routine.h"

#include <string>

// Gives the label on its object a text of a table, in the language of the game, and another one
// when that changes.
class LocalizedText : public engine::Component {
public:
    static void Describe(engine::Fields<LocalizedText>& fields);

    // Once the language is chosen.
    static std::string Of(const std::string& table, const std::string& entry);

    void SetEntry(std::string entry);
    void Refresh();

    void OnCreate() override;
    void OnEnable() override;

protected:
    const std::string& Table() const { return m_table; }
    virtual std::string Text() const { return Of(m_table, m_entry); }

private:
    engine::Routine ShowAtStart();
    void Show();

    std::string m_table; // in Texts/
    std::string m_entry;
};
