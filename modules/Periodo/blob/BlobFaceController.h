#pragma once
// A blob as it is seen: its skin, what grows on its head, and a face with moods and eyes that follow the
// finger.
#include "modules/Periodo/elements/Elements.h"
#include "modules/Periodo/view/Painter.h"

namespace Periodo {

struct BlobLook {
  std::vector<Vector2> outline;  // around from the top
  Vector2 middle;
  Color color;
  float scale = 1;
  float angle = 0;  // all of it is turned so far
  static BlobLook Still(const BlobDescription& description, Vector2 middle, float scale);  // without a body
};

enum class BlobFaceState { Idle, Hit, Drag, Evo, Popup, Name };

class BlobFaceController {
 public:
  bool Happy = false, Ticklish = false, Evolveing = false, IsDragged = false;
  void Hit() { Enter(BlobFaceState::Hit, 0.5f); }
  void Popup() { Enter(BlobFaceState::Popup, 1.6f); }
  void Name(float seconds) { Enter(BlobFaceState::Name, seconds); }  // the mouth moves as long as it sings
  void LookAt(Vector2 point) {
    touchPos_ = point;
    stayTime_ = 0;
  }
  void Tick(float seconds, Vector2 middle);
  void Paint(Painter& painter, const BlobLook& look, const BlobDescription& description) const;

 private:
  struct Frame;  // where on the skin the face lies
  void Enter(BlobFaceState state, float seconds) {
    state_ = state;
    left_ = seconds;
  }
  static void PaintCloud(Painter& painter, const BlobLook& look, const BlobDescription& description);
  static void PaintCrystal(Painter& painter, const BlobLook& look);
  static void PaintSkin(Painter& painter, const BlobLook& look);
  void PaintEye(Painter& painter, const Frame& frame, Vector2 at, float radius) const;
  void PaintMouth(Painter& painter, const Frame& frame) const;
  BlobFaceState state_ = BlobFaceState::Idle;
  float left_ = 0, stayTime_ = 9, blinkTimer_ = 2, time_ = 0;
  Vector2 touchPos_, look_;  // the look: at most 1 long
};

}  // namespace Periodo
