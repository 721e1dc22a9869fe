#pragma once

#include "game/modules/task_config.h"

namespace ZoDirovu::ModuleStack::Formatter {

// Fills a node's words twice: "for its level|for the next one". A node that isn't bought shows its
// first two levels, one at its top nothing behind the delimiter.
class TaskConfigFormatter {
public:
    static constexpr char kDelimiter = '|';

    virtual ~TaskConfigFormatter() = default;
    // Throws for a configuration that is another formatter's.
    virtual std::string Format(std::string_view rawDesc, const TaskConfig& config) const = 0;
};

struct TaskConfigFormatterProvider {
    // For a kind without numbers to show, one that leaves the words as they are.
    static const TaskConfigFormatter& GetFormat(const TaskConfig& config);
};

} // namespace ZoDirovu::ModuleStack::Formatter
