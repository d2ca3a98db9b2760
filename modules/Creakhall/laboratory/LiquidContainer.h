#pragma once
// Everything in the laboratory that holds liquid.
#include "modules/Creakhall/laboratory/LabMix.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

// What the flask does when something falls into it.
enum class LabFlaskParticleReaction {
  Fizz,
  FoamTop,  // on the liquid
  FoamSub,  // in it
  PuffSmall,
  PuffBig,
  SuctionTop,
  SuctionBottom,
  Overfill,
  Transform
};

struct LabMixItem {
  LabFluidComponentType componentType = Pink;
  engine::Color color{1, 1, 1, 1};
  std::vector<LabFlaskParticleReaction> flaskEffectReaction;
  AudioManager::Effect mixEffect;
  void Fields(engine::FieldVisitor& f) {
    f("componentType", componentType), f("color", color), f("flaskEffectReaction", flaskEffectReaction);
    f("mixEffect", mixEffect);
  }
};

class LiquidContainer : public Toolkit::MasterBehaviour {
 public:
  using Color = engine::Color;
  using Vector3 = engine::Vector3;
  enum class DisappearDirectionEnum { None, Downwards, Upwards };
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

  // Both tell by how much the level changed.
  float Fill(float liquidAmount, const Color& color);
  float Empty(float liquidAmount, DisappearDirectionEnum disappearDirection = DisappearDirectionEnum::None);
  void AnimatedFill(float liquidAmount, const Color& color);  // not all at once
  bool IsEmpty() const { return liquidLevel_ <= 0 && animatedLiquidLevel_ <= 0; }
  bool IsFull() const { return liquidLevel_ >= liquidCapacity; }
  float GetNormalizedLiquidLevel() const { return liquidLevel_ / liquidCapacity; }
  const Color& GetColor() const { return liquidColor; }

 protected:
  virtual void OnEmptied(float /*amount*/) {}
  float liquidCapacity = 1;
  Color liquidColor{1, 1, 1, 1};
  DisappearDirectionEnum emptyingDirection_ = DisappearDirectionEnum::None;  // while it is emptied

 private:
  float liquidLevel_ = 0, animatedLiquidLevel_ = 0;
  Color animatedColor_;
};

// Where the flask's liquid goes while a button is down.
class LiquidFillable : public Toolkit::MasterBehaviour {
 public:
  virtual void FillStart() = 0;
  virtual void Fill() = 0;  // every frame
  virtual void FillEnd() = 0;
};

// Draws the liquid in a round vessel: a ball of radius 1, cut off at the level, and below when it is sucked
// up.
class LiquidBall : public engine::Component {
 public:
  void Show(float level, float from = 0);

 private:
  void Build(float level, float from) const;
  float shown_ = -1, shownFrom_ = 0;
};

}  // namespace Creakhall
