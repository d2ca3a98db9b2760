#pragma once
// Plays a toy as a child does, from the menu on.
#include <gtest/gtest.h>

#include "tests/app/road/Play.h"

class ToyTest : public testing::Test {
 protected:
  explicit ToyTest(std::string toy);
  // Opens the toy and goes on by `script`. Ends with the log; what went wrong there fails the test.
  std::string Visit(const std::string& script, const std::string& options = {});
  int Count(const std::string& file, const std::string& part) const;
  bool Shows(const std::string& file, const std::string& part) const { return Count(file, part) > 0; }
  // A file that the app has kept, wherever it lies; empty when there is none.
  std::string Kept(const std::string& name) const;
  Play play;

 private:
  std::string toy_;
};
