// Every test leaves an empty world, whatever it made.
#include <gtest/gtest.h>

#include "engine/scene/World.h"

namespace {

struct EmptyWorld : testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo&) override { engine::World::Reset(); }
};

const bool added = (testing::UnitTest::GetInstance()->listeners().Append(new EmptyWorld), true);

}  // namespace
