#pragma once
// The lines of a food's text. content/README.md tells how they are written.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "toolkit/food/Form.h"
#include "toolkit/words/Copies.h"

namespace Toolkit {

// A line is stored as it was written and understood when the food is made.
struct FoodLine {
  std::string text;
  void Fields(engine::FieldVisitor& f) { f("text", text); }
};

// Something that the skin is made of, or that is painted or lies on it.
struct FoodPart : FoodLine {
  enum class Use : uint8_t { kBody, kSheet, kPaint, kLoose, kEnd } use = Use::kBody;
  Form form;
  engine::Color32 color;
  std::optional<engine::Color32> cooked;
  Copies copies;
  int scattered = 0;
  engine::Vector3 side;  // of an end: what lies farther this way than `reach` is cut off
  float reach = 0;

  void ReadText(std::string_view text);  // throws std::invalid_argument
  std::vector<Form> Forms() const;       // all copies
};

// What lies below the skin, from outside inwards.
struct FoodLayer : FoodLine {
  bool isShell = false;
  Form form;
  engine::Color32 color, inner;  // at its outside, and further in
  std::optional<engine::Color32> cooked;
  Copies copies;
  float deep = 0;
  int steps = 0;  // walls within it
  bool within = false, hollow = false;
  struct Grain {
    engine::Color32 color;
    float length, width;
  };
  std::optional<Grain> grain;
  struct Wedges {
    int count;
    float gap, firstAngle;
  };
  std::optional<Wedges> wedges;

  void ReadText(std::string_view text);
  std::vector<Form> Forms() const;
};

struct FoodText {
  std::vector<FoodPart> parts;
  std::vector<FoodLayer> inside;
  float cell = 0.05f, error = 0.0035f, longest = 0.25f;
  float crust = 0.07f;                 // how deep heat browns
  float window = 0;                    // the size of the picture of the grain; 0: the food's own
  engine::Color32 boiled{0, 0, 0, 0};  // nothing: pale, like its flesh

  void Fields(engine::FieldVisitor& f);
};

}  // namespace Toolkit
