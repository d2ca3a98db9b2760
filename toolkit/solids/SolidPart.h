#pragma once
// One shape of a model, written as a line of text; content/README.md tells how.
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "toolkit/words/Copies.h"

namespace Toolkit {

struct SolidPart {
  enum class Form : uint8_t {
    kBox,
    kBall,
    kTube,
    kRing,
    kTurned,
    // Flat ones, which shine by themselves:
    kShade,  // lies on the ground and fades out to its edge
    kFade,   // stands upright, from one colour above to another below
    kLines,
    kFill,  // what a line surrounds
  } form = Form::kBox;
  engine::Color32 color{255, 255, 255, 255}, below;
  std::string colorName;  // "$wall": whoever uses the model says which colour that is
  engine::Vector3 at, size{1, 1, 1}, to{0, 1, 0}, turn;
  engine::Vector2 wide{0.5f, 0.5f};
  float round = 0.06f, edge = 0.02f, lean = 0;
  int sides = 20;
  bool mirror = false, shines = false;
  std::vector<std::vector<engine::Vector2>> lines;
  Copies copies;

  // Kept as it was written, and understood when the model is made.
  std::string text;
  void Fields(engine::FieldVisitor& f) { f("text", text); }
  void ReadText(std::string_view written);  // throws std::invalid_argument
  bool IsSheet() const { return form >= Form::kShade; }
};

}  // namespace Toolkit
