// The same for tests.
#include "tools/cmake/library.h"

#define GTEST_HAS_PTHREAD 1 // as its package says to everybody who links with it
#include <gmock/gmock.h>
#include <gtest/gtest.h>
