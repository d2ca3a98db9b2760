#pragma once
// The table of all elements. A tap on one that was found makes the blob that element, and shows which
// stations lead on from it.
#include "engine/particles/ParticleSystem.h"
#include "modules/Periodo/table/GridComponent.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Periodo {

// Finds the place that a finger taps.
class GridComponentPicker : public engine::Component {
 public:
  void OnStart() override;
  void OnFrame() override;
  engine::Event<const Ref<GridComponent>&> OnPickedComponent;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Release();
  void Forget();
  Vector3 PointOf(Vector2 screen) const;
  Ref<Toolkit::STTouch> touch_;
  Vector2 startPosition_;
  Ref<GridComponent> clicked_;
};

class GridComponentsHandler : public Toolkit::SingleBehaviour<GridComponentsHandler> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  const engine::Bounds& TableBounds() const { return tableBounds_; }
  const Ref<GridComponent>& CurrentGridComponent() const { return currentGridComponent_; }
  bool EvolvedAll() const { return evolvedElementCount_ > 117; }
  void PickGridComponent(const Ref<GridComponent>& place, bool pickedByPlayer, bool playSound);
  void LeaveScene();  // the confetti rises

  Ref<EvolutionIcon> IconOf(BlobEvoCondition condition) const;
  Ref<EvolutionIcon> GetSecretIcon();
  static Vector2 PlaceOf(const BlobDescription& element);
  // The elements were photographed: 8 x 8 of them in each of two pictures, from the lower left.
  static Ref<engine::Mesh> PictureOf(int atomicNumber);
  Ref<engine::Material> AtlasOf(int atomicNumber) const { return atlases_[atomicNumber > 64 ? 1 : 0]; }
  Ref<engine::Material> SleeperOf(int atomicNumber) const { return sleepers_[atomicNumber > 64 ? 1 : 0]; }
  static Ref<engine::Texture> LoadAtlas(int atomicNumber);

 private:
  void OnPickedComponent(const Ref<GridComponent>& place);
  void OpenStation(const EvolutionIcon& icon);
  Ref<engine::SceneObject> Cell, celebrationConfetti;
  std::vector<Ref<EvolutionIcon>> EvolutionIcons, SecretIcons;
  Ref<engine::Material> AtlasMaterial, SleeperMaterial, atlases_[2], sleepers_[2];
  std::vector<Ref<GridComponent>> gridComponents_;
  Ref<GridComponent> currentGridComponent_;
  engine::Bounds tableBounds_;
  int evolvedElementCount_ = 0;
  size_t secretIconIndex_ = 0;
  float evolvedAllTimer_ = 0;
  bool playerHasPickedElement_ = false;
};

// The element that the child looks at, in large letters.
class ElementDisplay : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  Ref<VisualSymbol> Symbol;
  Ref<VisualAtomicNumber> Number;
  Ref<VisualAttribute> Attributes;
  Ref<GridComponent> gridComponent_;
};

}  // namespace Periodo
