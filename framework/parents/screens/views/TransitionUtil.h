#pragma once
// How screens come and go. Not animated, they are there, or gone, at once.
#include "engine/core/Routine.h"

namespace MirelStore {

class View;

class TransitionUtil {
 public:
  static engine::Routine FadeIn(View& view, bool animated);
  static engine::Routine FadeOut(View& view, bool animated);
  static engine::Routine PopIn(View& view, bool animated);  // springs up to its size
  static engine::Routine PopOut(View& view, bool animated);
  static engine::Routine SlideIn(View& view, bool animated);  // rises a little
  static engine::Routine SlideOut(View& view, bool animated);

  // The part of a motion between start and end, from 0 to 1.
  static float Shift(float start, float end, float t);
};

}  // namespace MirelStore
