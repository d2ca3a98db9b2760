#pragma once
// The sign that spells the flask's mix in pictures. A new one first blinks beside a bulb, and then joins the
// row.
#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/laboratory/LabMix.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Creakhall {

class MixPanel : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void AddIngredient(LabFluidComponentType componentType);
  void SetLabMix(const LabMix& mix);
  void EmptyAllIngredients(bool downwards);  // one after the other, or all at once
  void StartBalloonSymbolFlash();

 private:
  struct MixSymbol {
    LabFluidComponentType componentType = Pink;
    engine::Ref<engine::Sprite> spriteSymbol;
    void Fields(engine::FieldVisitor& f) {
      f("componentType", componentType), f("spriteSymbol", spriteSymbol);
    }
  };
  struct Shown {
    engine::Ref<engine::SceneObject> symbol, plus, remove;  // remove: a bin
    float appear = 0, disappear = 0;                        // 0..1; below 0 it waits
    bool isLeaving = false, falls = false;
  };
  void EndAddNewIngredient();
  void Leave(Shown& shown, float delay, bool falls);
  void Move(Shown& shown, float place, bool isFirst, float seconds);
  void Flash(engine::SpriteRenderer& renderer, float& time, float seconds) const;

  std::vector<MixSymbol> symbols;
  engine::Ref<engine::SceneObject> symbolTemplate, initSymbolPosition;
  engine::Ref<engine::SpriteRenderer> newIngredientRenderer, balloonSymbolRenderer, lightBulb, lightHalo;
  engine::Ref<engine::Sprite> lightBulbOn, lightBulbOff;
  int maxIngredients = 5;
  float ingredientSpacing = 1, newIngredientFlashTime = 2, balloonSymbolFlashTime = 2;
  engine::Curve appearCurve{"0:0 0.5:1.25 0.75:0.92 1:1"}, disappearCurve{"0:1 0.3:1.2 1:0"};

  std::vector<Shown> _activeIngredients;  // the oldest first
  float _newIngredientTime = -1, _balloonTime = -1;
};

}  // namespace Creakhall
