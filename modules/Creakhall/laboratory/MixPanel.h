#pragma once
// The sign that spells the flask's mix in pictures. A new one first blinks beside a bulb, and then joins the
// row.
#include "modules/Creakhall/laboratory/LabMix.h"
#include "modules/Creakhall/laboratory/PooledMixSymbol.h"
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
  void StopBalloonSymbolFlash();

 private:
  struct MixSymbol {
    LabFluidComponentType componentType = Pink;
    engine::Ref<engine::Sprite> spriteSymbol;
    void Fields(engine::FieldVisitor& f) {
      f("componentType", componentType), f("spriteSymbol", spriteSymbol);
    }
  };
  void StartAddNewIngredient(const engine::Ref<engine::Sprite>& sprite);
  void EndAddNewIngredient();
  void MakeRoom();
  void MoveRow(float seconds);
  void FlashNewIngredient(float seconds);
  void FlashBalloonSymbol(float seconds);

  std::vector<MixSymbol> symbols;
  engine::Ref<engine::SceneObject> symbolTemplate, initSymbolPosition;
  engine::Ref<engine::SpriteRenderer> newIngredientRenderer, balloonSymbolRenderer, lightBulb, lightHalo;
  engine::Ref<engine::Sprite> lightBulbOn, lightBulbOff;
  int maxIngredients = 5, symbolPoolCount = 10;
  float ingredientSpacing = 0.54f, newIngredientFlashTime = 2, balloonSymbolFlashTime = 2;
  MixSymbolMotion motion;
  // Over the shares of both flashes.
  engine::Curve newIngredientAlphaCurve{"0:0.3 0.16:1 0.33:0.3 0.5:1 0.66:0.3 0.83:1 1:1"},
      newIngredientOffsetXCurve{"0:0.5 0.12:-0.1 0.2:0 0.9:0 1:-0.4"},
      lightHaloAlphaCurve{"0:0 0.1:0.6 0.33:0.3 0.5:0.6 0.66:0.3 0.83:0.6 1:0"},
      balloonSymbolAlphaCurve{"0:0 0.16:1 0.333:0.3 0.5:1 0.666:0.3 0.83:1 1:0.3"};

  std::vector<PooledMixSymbol> mixSymbolsPool_;
  std::vector<PooledMixSymbol*> activeIngredients_;  // the oldest first
  size_t currentPoolPointer_ = 0;
  Vector3 newIngredientInitLocalPos_;
  float currentNewIngredientFlashTime_ = -1, currentBalloonFlashTime_ = -1;  // below 0: it doesn't
};

}  // namespace Creakhall
