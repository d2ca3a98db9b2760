#pragma once
// What eyes and mouths do, by the names that clips and stations call them by. Each is a mixture of the shapes
// that a figure's face has.
#include <span>
#include <string_view>

#include "engine/core/Math.h"

namespace Greenvat {

struct FaceShape {
  std::string_view shape;
  float weight = 1, swings = 0, speed = 0;  // up and down by so much, in radians a second
};
struct FaceState {
  std::string_view name;
  float duration = 0;  // seconds; 0: until something else is played
  std::span<const FaceShape> shapes;
};

// One of a face's two parts. Short ones end in the loop that was played before them.
class FaceAnimation {
 public:
  explicit FaceAnimation(std::span<const FaceState> states) : states_(states), loop_(&states.front()) {}
  // An unknown one does nothing. For so many seconds, when it is asked for that.
  void Play(std::string_view state, float seconds = 0);
  void Tick(float seconds);
  bool IsPlaying(std::string_view state) const { return Current().name == state; }
  float WeightOf(std::string_view shape) const;

 private:
  const FaceState& Current() const { return once_ ? *once_ : *loop_; }
  std::span<const FaceState> states_;
  const FaceState *loop_, *once_ = nullptr;
  float time_ = 0, duration_ = 0;
};

std::span<const FaceState> EyeAnimations();
std::span<const FaceState> MouthAnimations();

}  // namespace Greenvat
