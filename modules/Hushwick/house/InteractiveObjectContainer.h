#pragma once
// Furniture that the people use when the child has switched it on.
#include <vector>

#include "modules/Hushwick/game/Container.h"
#include "modules/Hushwick/touch/TouchInputParser.h"

namespace Hushwick {

class InteractiveObjectContainer : public Container {
 public:
  using Spots = std::vector<engine::Ref<engine::SceneObject>>;
  // What somebody does who finds it switched on when he appears.
  enum class OnStartKind { NONE, INTERACT, LURE };
  enum class ScareLevel { NONE, SMALL, MEDIUM };
  enum class InteractType { NONE, SIT, SLEEP };

  void Fields(engine::FieldVisitor& f) override;
  OnStartKind onStart = OnStartKind::NONE;
  ScareLevel scareLevel = ScareLevel::NONE;
  bool scareOnLure = true;  // he is startled first

  virtual void StartOn() = 0;  // without a finger
  virtual bool IsTurnedOn() const = 0;
  virtual bool IsCosmetic() const = 0;
  virtual bool IsLuring() const = 0;

  // The way to it; the last one is where it is used.
  void UpdateInteractSpots();
  const Spots& GetInteractSpots() const { return currentInteractSpots; }
  const Spots& UpdateAndGetInteractSpots() { return UpdateInteractSpots(), currentInteractSpots; }
  engine::Ref<engine::SceneObject> GetFinalInteractSpot() const;

  // Something is switched on for somebody who has just come.
  static void SwitchSomethingOn();

 protected:
  virtual void RiseAfterSeconds() {}
  bool IsFinalSpot(engine::Vector2 place) const;
  void Sit(engine::Vector2 place);
  void SitDownHere();

  Spots interactSpots, interactSpotsToTheRight, currentInteractSpots;
  float nervousDelay = 0, riseAfterSeconds = 0;
  bool disableTouchOnSit = false, sitFromSide = false;
  InteractType victimInteractingOnMe = InteractType::NONE;
  engine::Ref<TouchInputParser> touchInputParser;
};

namespace Events {
inline constexpr Message<Object, InteractiveObjectContainer::ScareLevel> GetNervous{"GetNervous"};
}
}  // namespace Hushwick
