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

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new UnexpectedErrors);
    return RUN_ALL_TESTS();
}
