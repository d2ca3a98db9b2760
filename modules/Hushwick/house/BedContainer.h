#pragma once
// A bed: in the light of its lamp somebody sits down on it; when the ceiling light goes on too, he sleeps.
#include "modules/Hushwick/house/InteractiveObjectContainer.h"

namespace Hushwick {

class LureContainer;

class BedContainer : public InteractiveObjectContainer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void StartOn() override;
  bool IsTurnedOn() const override;
  bool IsCosmetic() const override { return false; }
  bool IsLuring() const override { return true; }

  engine::Ref<engine::SceneObject> bedLampsTransform, ceilingLightTransform;

 private:
  void CheckStates();
  engine::Routine LureLater();
  void Interact(engine::Vector2 place);
  void DoInteract();
  void Reset();
  void PauseABit(float seconds);
  void SetVictimSpecificInteractSpot();
  engine::Ref<engine::SceneObject> oldManInteractSpot;
  engine::Ref<LureContainer> bedLamps_, ceilingLight_;
};

}  // namespace Hushwick
