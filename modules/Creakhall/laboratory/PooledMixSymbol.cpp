/*
 * Runs the life of one reusable symbol, from popping up through idling to vanishing. SetAndAppear
 * restarts it, ActivatePlus may then show its plus, Disappear picks a way to leave, and Update
 * moves the timers, scales and places along until the symbol is dead and inactive. The timers are
 * shares of the durations in MixSymbolMotion, so 1 means finished whatever the duration. A dead
 * symbol can be set again.
 */
#include "modules/Creakhall/laboratory/PooledMixSymbol.h"

using namespace engine;

namespace Creakhall {

void MixSymbolMotion::Fields(FieldVisitor& f) {
  f("appearOffsetXCurve", appearOffsetXCurve), f("appearCurve", appearCurve),
      f("disappearCurve", disappearCurve);
  f("disappearTrashCurve", disappearTrashCurve), f("plusAppearCurve", plusAppearCurve);
  f("plusDisappearTrashCurve", plusDisappearTrashCurve), f("appearTime", appearTime);
  f("disappearTime", disappearTime), f("disappearPlusTime", disappearPlusTime);
}

PooledMixSymbol::PooledMixSymbol(SceneObject& symbol)
    : symbol_(&symbol),
      plus_(symbol.FindChild("Plus")),
      remove_(symbol.FindChild("Bin")),
      initScale_(symbol.LocalScale()),
      plusInitScale_(plus_->LocalScale()),
      plusInitPosition_(plus_->LocalPosition()) {
  symbol.SetActive(false);
}

void PooledMixSymbol::SetAndAppear(const Ref<Sprite>& sprite, const Vector3& place) {
  symbol_->Get<SpriteRenderer>()->SetSprite(sprite);
  symbol_->SetPosition(place);
  // Starts tiny but not at zero, like the floors of 0.001 further down.
  symbol_->SetLocalScale(0.001f);
  symbol_->SetActive(true);
  plus_->SetActive(false);
  remove_->SetActive(false);
  appearT_ = disappearT_ = 0;
  symbolState_ = MixSymbolState::Appearing;
  isEmptyingFlask_ = removeThisPlus_ = false;
}

// Call it after SetAndAppear, which hides the plus, and while the symbol still appears: the plus
// starts near zero, and that step of Update is what makes it grow.
void PooledMixSymbol::ActivatePlus() {
  plusRemoveT_ = 0;
  removeThisPlus_ = false;
  SetPlusScale(0);
  plus_->SetActive(true);
}

void PooledMixSymbol::Disappear(float wait, bool keepMix, bool isEmptyingFlask) {
  if (IsDisappearing()) return;
  symbolState_ = MixSymbolState::Disappearing;
  disappearMode_ = keepMix ? MixSymbolDisappearMode::Keep : MixSymbolDisappearMode::Trash;
  // The wait counts in shares of disappearTime, not in seconds: a wait of 1 with a disappearTime
  // of 0.5 holds the symbol for half a second before it starts to go.
  disappearT_ = -wait;
  isEmptyingFlask_ = isEmptyingFlask;
  remove_->SetActive(!keepMix);
}

void PooledMixSymbol::KillNow() {
  if (isEmptyingFlask_) return;
  symbolState_ = MixSymbolState::Dead;
  symbol_->SetActive(false);
}

void PooledMixSymbol::SetPlusScale(float scale) {
  plus_->SetLocalScale(plusInitScale_ * std::max(0.001f, scale));
}

void PooledMixSymbol::Update(const MixSymbolMotion& motion, const Vector3& goal, float seconds) {
  const bool slides = IsDisappearing() && disappearMode_ == MixSymbolDisappearMode::Keep && disappearT_ > 0;
  const float appearOffsetX = appearT_ < 1 ? motion.appearOffsetXCurve(appearT_) : 0;
  const float disappearOffsetX = slides ? motion.disappearCurve(disappearT_) : 0;
  const Vector3 aside(appearOffsetX + disappearOffsetX, 0, 0);
  // Closes a share of the gap each frame, about 13% at 60 frames a second, and the whole gap once
  // a frame takes 0.125 s.
  symbol_->SetLocalPosition(Lerp(symbol_->LocalPosition(), goal + aside, Clamp01(8 * seconds)));
  plus_->SetLocalPosition(plusInitPosition_ +
                          Vector3(0.125f * disappearOffsetX - 0.5f * appearOffsetX, 0, 0));
  if (removeThisPlus_ && plus_->ActiveSelf()) {
    plusRemoveT_ = std::min(1.0f, plusRemoveT_ + seconds / motion.disappearPlusTime);
    SetPlusScale(motion.plusDisappearTrashCurve(plusRemoveT_));
    if (plusRemoveT_ == 1) RemovePlusImmediate();
  }
  if (appearT_ < 1) {
    appearT_ = std::min(1.0f, appearT_ + seconds / motion.appearTime);
    symbol_->SetLocalScale(initScale_ * std::max(0.001f, motion.appearCurve(appearT_)));
    SetPlusScale(motion.plusAppearCurve(appearT_));
  }
  // The check of the state keeps a symbol that was told to leave while still appearing from
  // turning idle again.
  if (symbolState_ == MixSymbolState::Appearing && appearT_ == 1) symbolState_ = MixSymbolState::Idling;
  if (!IsDisappearing()) return;
  disappearT_ = std::min(1.0f, disappearT_ + seconds / motion.disappearTime);
  if (disappearT_ < 0) return;
  if (disappearMode_ == MixSymbolDisappearMode::Trash)
    symbol_->SetLocalScale(initScale_ * std::max(0.001f, motion.disappearTrashCurve(disappearT_)));
  if (disappearT_ < 1) return;
  symbolState_ = MixSymbolState::Dead;
  symbol_->SetActive(false);
}

}  // namespace Creakhall
