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
    : _symbol(&symbol),
      _plus(symbol.FindChild("Plus")),
      _remove(symbol.FindChild("Bin")),
      _initScale(symbol.LocalScale()),
      _plusInitScale(_plus->LocalScale()),
      _plusInitPosition(_plus->LocalPosition()) {
  symbol.SetActive(false);
}

void PooledMixSymbol::SetAndAppear(const Ref<Sprite>& sprite, const Vector3& place) {
  _symbol->Get<SpriteRenderer>()->SetSprite(sprite);
  _symbol->SetPosition(place);
  _symbol->SetLocalScale(0.001f);
  _symbol->SetActive(true);
  _plus->SetActive(false);
  _remove->SetActive(false);
  _appearT = _disappearT = 0;
  _symbolState = MixSymbolState::Appearing;
  _isEmptyingFlask = _removeThisPlus = false;
}

void PooledMixSymbol::ActivatePlus() {
  _plusRemoveT = 0;
  _removeThisPlus = false;
  SetPlusScale(0);
  _plus->SetActive(true);
}

void PooledMixSymbol::Disappear(float wait, bool keepMix, bool isEmptyingFlask) {
  if (IsDisappearing()) return;
  _symbolState = MixSymbolState::Disappearing;
  _disappearMode = keepMix ? MixSymbolDisappearMode::Keep : MixSymbolDisappearMode::Trash;
  _disappearT = -wait;
  _isEmptyingFlask = isEmptyingFlask;
  _remove->SetActive(!keepMix);
}

void PooledMixSymbol::KillNow() {
  if (_isEmptyingFlask) return;
  _symbolState = MixSymbolState::Dead;
  _symbol->SetActive(false);
}

void PooledMixSymbol::SetPlusScale(float scale) {
  _plus->SetLocalScale(_plusInitScale * std::max(0.001f, scale));
}

void PooledMixSymbol::Update(const MixSymbolMotion& motion, const Vector3& goal, float seconds) {
  const bool slides = IsDisappearing() && _disappearMode == MixSymbolDisappearMode::Keep && _disappearT > 0;
  const float appearOffsetX = _appearT < 1 ? motion.appearOffsetXCurve(_appearT) : 0;
  const float disappearOffsetX = slides ? motion.disappearCurve(_disappearT) : 0;
  const Vector3 aside(appearOffsetX + disappearOffsetX, 0, 0);
  _symbol->SetLocalPosition(Lerp(_symbol->LocalPosition(), goal + aside, Clamp01(8 * seconds)));
  _plus->SetLocalPosition(_plusInitPosition +
                          Vector3(0.125f * disappearOffsetX - 0.5f * appearOffsetX, 0, 0));
  if (_removeThisPlus && _plus->ActiveSelf()) {
    _plusRemoveT = std::min(1.0f, _plusRemoveT + seconds / motion.disappearPlusTime);
    SetPlusScale(motion.plusDisappearTrashCurve(_plusRemoveT));
    if (_plusRemoveT == 1) RemovePlusImmediate();
  }
  if (_appearT < 1) {
    _appearT = std::min(1.0f, _appearT + seconds / motion.appearTime);
    _symbol->SetLocalScale(_initScale * std::max(0.001f, motion.appearCurve(_appearT)));
    SetPlusScale(motion.plusAppearCurve(_appearT));
  }
  if (_symbolState == MixSymbolState::Appearing && _appearT == 1) _symbolState = MixSymbolState::Idling;
  if (!IsDisappearing()) return;
  _disappearT = std::min(1.0f, _disappearT + seconds / motion.disappearTime);
  if (_disappearT < 0) return;
  if (_disappearMode == MixSymbolDisappearMode::Trash)
    _symbol->SetLocalScale(_initScale * std::max(0.001f, motion.disappearTrashCurve(_disappearT)));
  if (_disappearT < 1) return;
  _symbolState = MixSymbolState::Dead;
  _symbol->SetActive(false);
}

}  // namespace Creakhall
