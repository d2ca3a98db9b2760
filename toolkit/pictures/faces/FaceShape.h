#pragma once
// The flat shapes of an eye, an eyebrow or a mouth, as content writes them:
//   white FFFFFF oval 0,0 66,66
//   pupil 2B2440 oval 0,0 39,39 in white
// content/README.md has all the words. All that can change is a number, so that one look can turn into
// another.
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace Pictures {

struct FaceNumbers {
  engine::Color color{1, 1, 1, 1};
  std::vector<engine::Vector2> points;  // of an oval or a box: the middle and the radii
  std::vector<float> corners;           // by point: 0 is smooth, 1 a corner
  engine::Vector2 size{1, 1}, by;
  engine::Vector2 open{1, 1};   // how high the upper and the lower half of an oval are
  engine::Vector2 span{-1, 1};  // of a rim: which part of it
  float turn = 0, wide = 0, sharp = 0, round = 0, shade = 0;
  float along = 0;  // where it hangs on another shape
};
FaceNumbers Mix(const FaceNumbers& from, const FaceNumbers& to, float share);

struct FaceShape {
  enum class Form : uint8_t { kOval, kBox, kBlob, kLine, kUpperRim, kLowerRim };
  std::string name;
  Form form = Form::kOval;
  int rim = -1;     // the shape whose rim it is
  int inside = -1;  // the shape that cuts it off, and takes it along unless it hangs
  int host = -1;    // the shape that it hangs on
  bool hangsBelow = false;
  engine::Vector2 middle;  // at rest
  FaceNumbers rest;
};

// "white open 1,0.25 by 0,-16": what a look changes. Names are joined by a plus; "whole" is all of it.
struct FaceChange {
  std::vector<std::string> names;
  std::vector<std::pair<std::string, std::string>> words;  // "open", "1,0.25"
};
std::vector<FaceChange> ReadChanges(std::string_view text);
void Apply(const std::string& word, const std::string& values, FaceNumbers& numbers);

// Throws std::invalid_argument, saying what it doesn't know. Shapes that it names must be among the others.
FaceShape ReadShape(std::string_view text, const std::vector<FaceShape>& others);

}  // namespace Pictures
