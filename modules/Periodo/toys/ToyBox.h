#pragma once
// A box on the shelf. A tap shoots a toy out of it; a toy that is dropped at its opening goes back.
#include <memory>

#include "modules/Periodo/toys/ToyDrag.h"

namespace Periodo {

class ToyBox {
 public:
  static constexpr int MaxToyAmmo = 3;
  explicit ToyBox(Toolkit::WorldHandle world);

  void Place(const Rect& room);
  // One that magnets like lies in the room already.
  void PlaceMagneticToy();
  bool IsNearOpening(Vector2 at) const;

  const std::vector<std::unique_ptr<ToyDrag>>& ActiveToys() const { return activeToys_; }

  // --- Fingers
  bool Press(int finger, Vector2 at);  // true: it has a toy
  void Move(int finger, Vector2 to);
  void Release(int finger);
  bool Contains(Vector2 at) const;  // the box itself
  // Nothing comes out while something is held into it, when too many are out, or while `isShut`.
  void ShotRandomToy(const AB2DBlob& blob, bool isShut);

  void Step(AB2DBlob& blob, bool isMagnet);  // before each step of the world
  // What has happened in a frame, for the ears.
  struct News {
    bool picked = false;          // something left the box or went back
    float landed = 0, pitch = 1;  // how hard a toy has hit something
  };
  News Tick(float seconds);
  void PaintBox(Painter& painter) const;
  void PaintToys(Painter& painter) const;

 private:
  struct Held {
    int finger;
    ToyDrag* toy;
  };
  ToyDrag& Take(size_t index, Vector2 at);  // of the free ones
  static void Attract(ToyDrag& toy, AB2DBlob& blob);
  Toolkit::WorldHandle world_;
  Rect room_;
  Vector2 at_, opening_;
  std::vector<const ToyTemplate*> free_;
  std::vector<std::unique_ptr<ToyDrag>> activeToys_;
  std::vector<Held> held_;
  bool picked_ = false;
  float click_ = 9, time_ = 0;  // seconds since it was tapped
};

}  // namespace Periodo
