#pragma once
// Things in somebody's hand: out of the ground, or new ones out of the inventory. Let go they glide into the
// ground; only a new one can return to the toolbar.
#include "modules/Jiggum/objects/JellyObject.h"
#include "modules/Jiggum/touch/Gestures.h"
#include "modules/Jiggum/world/OrderManager.h"

namespace Jiggum {

class ObjectLayers;

class ObjectCarrier {
 public:
  // Picks it up, with the distance that it has from the finger. False when it is busy.
  bool Lift(JellyObject& object, const std::shared_ptr<PanGesture>& pan);
  // It may have moved since the finger came down.
  void Pull(JObjectType type, engine::Vector2 guiMiddle, const std::shared_ptr<PanGesture>& pan,
            engine::Vector2 moved);
  bool TakePlatformPan(JellyObject& object, const std::shared_ptr<PanGesture>& pan);
  void Update();
  void Paint(ObjectLayers& layers) const;
  void DropAllNow();  // when the scene or the side changes
  void AddHeldTo(std::vector<SpawnOrder>& held) const;
  static float GuiScale(
      const JObjectBlueprint& blueprint);  // how large it is in the toolbar and the inventory

 private:
  // `at` is the middle of its foot, in the world or in the GUI.
  struct Carried {
    std::unique_ptr<JellyObject> object;
    std::shared_ptr<PanGesture> pan;
    engine::Vector2 at, offset, home;  // of a new one, in the GUI
    bool isNew = false, isInWorld = true, canPushCamera = false;
    float scale = 1;
    engine::Vector2 start, moveTarget;  // of its way into the ground
    float time = 0, duration = -1;
  };
  struct HeldPlatform {
    Cell cell;
    std::shared_ptr<PanGesture> pan;
  };
  static void FollowFinger(Carried& carried);
  static void EndMove(Carried& carried);
  static bool MoveToTargetAnimation(Carried& carried);  // false when it has arrived
  static void Arrive(Carried& carried);
  static engine::Vector2 FootBelow(const Carried& carried, engine::Vector2 finger);
  bool UpdatePlatform(const HeldPlatform& held) const;
  std::vector<Carried> carried_;
  std::vector<HeldPlatform> platforms_;
};

}  // namespace Jiggum
