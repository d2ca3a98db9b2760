#pragma once
// Colours over time, 0..1. Content writes it in one line:
//   #ffcc00 #ff0000            evenly spread; #rrggbbaa holds its alpha too
//   0:#fff 0.2:#fc0 1:#f000    at their times
//   #fc0 #f00 alpha 0:1 0.7:1 1:0    with an alpha of its own
// "steps" in front: each colour holds from the one before up to its own time.
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"

namespace engine {

class Gradient {
 public:
  struct Key {
    float time = 0;
    Color color{1, 1, 1, 1};
    void Fields(FieldVisitor& f);
  };
  struct AlphaKey {
    float time = 0, alpha = 1;
    void Fields(FieldVisitor& f);
  };

  Gradient() = default;  // white
  explicit Gradient(std::string_view text) { ReadText(text); }
  explicit Gradient(const Color& color) { Set({{0, color}}, {{0, color.a}}); }

  Color Evaluate(float time) const;
  Color operator()(float time) const { return Evaluate(time); }

  const std::vector<Key>& Colors() const { return colors_; }
  const std::vector<AlphaKey>& Alphas() const { return alphas_; }
  void Set(std::vector<Key> colors,
           std::vector<AlphaKey> alphas);  // in any order; the colours' own alphas don't count

  bool steps = false;

  void Fields(FieldVisitor& f);
  void ReadText(std::string_view text);  // throws std::invalid_argument

 private:
  std::vector<Key> colors_;
  std::vector<AlphaKey> alphas_;
};

}  // namespace engine
