#include "engine/base/log.h"

#include <gtest/gtest.h>

namespace {

// What the game would have logged as an error fails the test, unless the test expected it and
// cleared the log afterwards.
class UnexpectedErrors : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        engine::Log::Clear();
        engine::Log::SetInfoOn(true); // the game switches it off
    }
    void OnTestEnd(const testing::TestInfo&) override {
        if (engine::Log::ErrorCount() == 0) return;
        for (const auto& entry : engine::Log::Recent())
            if (entry.kind >= engine::LogKind::Error)
                ADD_FAILURE() << "logged: " << entry.text << " " << entry.trace;
    }
};

} // namespace

// Graphics drivers are unloaded before the sanitizer looks for leaks, and what they still held
// seems to be lost then.
extern "C" const char* __lsan_default_suppressions() { return "leak:<unknown module>"; }

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new UnexpectedErrors);
    return RUN_ALL_TESTS();
}
