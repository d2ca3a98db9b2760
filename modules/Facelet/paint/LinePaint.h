#pragma once
// Paints the skin in bands that go all the way round, from where the finger was to where it is.
#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/touch/Gesture.h"

namespace Facelet {

class UserInteraction;

class LinePaint : public IGestureTarget {
 public:
  explicit LinePaint(UserInteraction& hub) : userInteraction_(hub) {}
  engine::Color color;
  void Tap(engine::Vector2 position);
  void Drag(const Gesture& gesture) override;
  void DragEnded() override { Reset(); }

  // Which rows a step fills. Near an end it goes on to it: ends are hard to reach with a finger.
  struct Band {
    int first, count;
  };
  static Band BandOf(float from, float to, float height, float minUv, float maxUv);

 private:
  void DrawLine(engine::Vector2 position);
  void DrawTo(float share);  // of the part's skin
  void FillBand(float from, float to);
  float LeavesAt(engine::Vector2 outside) const;
  void Reset();
  UserInteraction& userInteraction_;
  engine::Ref<BodyPart> part_;  // a stroke stays where it began
  float oldY_ = -1;             // rows; none while it isn't on the part
  engine::Vector2 last_;
};

}  // namespace Facelet
