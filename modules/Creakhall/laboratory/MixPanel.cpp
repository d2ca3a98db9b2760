#include "modules/Creakhall/laboratory/MixPanel.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

void MixPanel::Fields(FieldVisitor& f) {
  f("symbols", symbols), f("symbolTemplate", symbolTemplate), f("initSymbolPosition", initSymbolPosition);
  f("newIngredientRenderer", newIngredientRenderer), f("balloonSymbolRenderer", balloonSymbolRenderer);
  f("lightBulb", lightBulb), f("lightHalo", lightHalo);
  f("lightBulbOn", lightBulbOn), f("lightBulbOff", lightBulbOff);
  f("maxIngredients", maxIngredients), f("ingredientSpacing", ingredientSpacing);
}

void MixPanel::Setup() {
  for (const Ref<SpriteRenderer>& hidden : {newIngredientRenderer, balloonSymbolRenderer, lightHalo})
    hidden->SetColor(hidden->GetColor().WithAlpha(0));
}

void MixPanel::AddIngredient(LabFluidComponentType componentType) {
  if (_newIngredientTime >= 0) EndAddNewIngredient();
  for (const MixSymbol& symbol : symbols)
    if (symbol.componentType == componentType) newIngredientRenderer->SetSprite(symbol.spriteSymbol);
  _newIngredientTime = 0;
  lightBulb->SetSprite(lightBulbOn);
  const auto staying =
      std::ranges::count_if(_activeIngredients, [](const Shown& shown) { return !shown.isLeaving; });
  if (staying < maxIngredients) return;
  Leave(*std::ranges::find(_activeIngredients, false, &Shown::isLeaving), 0, false);
}

void MixPanel::SetLabMix(const LabMix& mix) {
  for (LabFluidComponentType component : mix.Components()) AddIngredient(component);
}

void MixPanel::EndAddNewIngredient() {
  _newIngredientTime = -1;
  newIngredientRenderer->SetColor({1, 1, 1, 0});
  lightHalo->SetColor(lightHalo->GetColor().WithAlpha(0));
  lightBulb->SetSprite(lightBulbOff);
  Shown shown;
  shown.symbol = Instantiate(symbolTemplate, &Owner());
  shown.plus = shown.symbol->FindChild("Plus");
  shown.remove = shown.symbol->FindChild("Bin");
  shown.remove->SetActive(false);
  shown.symbol->Get<SpriteRenderer>()->SetSprite(newIngredientRenderer->GetSprite());
  shown.symbol->SetPosition(newIngredientRenderer->Owner().Position());
  _activeIngredients.push_back(std::move(shown));
}

void MixPanel::EmptyAllIngredients(bool downwards) {
  if (_newIngredientTime >= 0) EndAddNewIngredient();
  for (size_t i = 0; i < _activeIngredients.size(); ++i)
    Leave(_activeIngredients[i], downwards ? 0.08f * static_cast<float>(i) : 0, downwards);
}

void MixPanel::Leave(Shown& shown, float delay, bool falls) {
  if (!std::exchange(shown.isLeaving, true)) {
    shown.disappear = -delay;
    shown.falls = falls;
    shown.remove->SetActive(!falls);
  }
}

void MixPanel::StartBalloonSymbolFlash() {
  if (!_activeIngredients.empty() || _newIngredientTime >= 0) _balloonTime = 0;
}

void MixPanel::Tick() {
  const float seconds = Time::DeltaTime();
  float place = 0;
  for (Shown& shown : _activeIngredients) {
    Move(shown, place, place == 0, seconds);
    if (!shown.isLeaving || shown.falls) ++place;
  }
  std::erase_if(_activeIngredients, [](const Shown& shown) {
    if (shown.disappear >= 1) Destroy(&*shown.symbol);
    return shown.disappear >= 1;
  });
  if (_newIngredientTime >= 0) {
    Flash(*newIngredientRenderer, _newIngredientTime, seconds);
    lightHalo->SetColor(lightHalo->GetColor().WithAlpha(0.6f * newIngredientRenderer->GetColor().a));
    if (_newIngredientTime > newIngredientFlashTime) EndAddNewIngredient();
  }
  if (_balloonTime < 0) return;
  Flash(*balloonSymbolRenderer, _balloonTime, seconds);
  if (_balloonTime > balloonSymbolFlashTime && !Laboratory::Here().mixLiquidButton->IsPressed()) {
    _balloonTime = -1;
    balloonSymbolRenderer->SetColor({1, 1, 1, 0});
  }
}

void MixPanel::Flash(SpriteRenderer& renderer, float& time, float seconds) const {
  time += seconds;
  renderer.SetColor({1, 1, 1, 0.65f - 0.35f * std::cos(time * 2 * kPi * 1.5f)});
}

// The oldest stands at the left.
void MixPanel::Move(Shown& shown, float place, bool isFirst, float seconds) {
  shown.appear = std::min(1.0f, shown.appear + 2 * seconds);
  if (shown.isLeaving) shown.disappear += 2 * seconds;
  const float gone = std::max(0.0f, shown.disappear);
  const Vector3 middle = initSymbolPosition->LocalPosition();
  Vector3 goal =
      middle + Vector3(ingredientSpacing * (place - static_cast<float>(maxIngredients - 1) / 2), 0, 0);
  if (shown.falls) goal.y -= 2.5f * gone * gone;
  shown.symbol->SetLocalPosition(Lerp(shown.symbol->LocalPosition(), goal, (shown.falls ? 20 : 8) * seconds));
  shown.symbol->SetLocalScale(appearCurve(shown.appear) *
                              (shown.isLeaving ? std::max(0.0f, disappearCurve(gone)) : 1));
  shown.plus->SetActive(!isFirst && !shown.isLeaving);
}

}  // namespace Creakhall
