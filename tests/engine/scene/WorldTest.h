/*
 * Gives each test a reset clock and world, runs frames of a fixed length and catches the log in a
 * list that Logged empties as it reads.
 */
#pragma once
// A fresh world for each test, and the log that it wrote.
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Math.h"
#include "engine/core/Time.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"

namespace engine {
// Bytes would be printed as characters, hence the ints.
inline void PrintTo(const Color32& c, std::ostream* out) {
  *out << "(" << int{c.r} << " " << int{c.g} << " " << int{c.b} << " " << int{c.a} << ")";
}
}  // namespace engine

class WorldTest : public testing::Test {
 protected:
  void SetUp() override {
    engine::Time::Reset();
    engine::World::Reset();
    lines.clear();
    engine::Log::SetHandler(
        [](engine::LogKind, const std::string& text, const engine::Object*) { lines.push_back(text); });
  }
  void TearDown() override {
    // Reset comes before the handler is taken away, so what it logs is still caught.
    engine::World::Reset();
    engine::Log::SetHandler(nullptr);
  }
  static void Frames(int count, float seconds = engine::kFixedFrame) { engine::Frame::Run(seconds, count); }
  static std::string Logged() {
    std::string all;
    for (const std::string& line : std::exchange(lines, {})) all += line + "\n";
    return all;
  }
  // Static, since the handler captures nothing.
  static inline std::vector<std::string> lines;
};
