/*
 * Shows the ingredients as a row of pictures drawn from a fixed pool. AddIngredient starts a flash
 * on a single shared renderer, and when that runs out, or another ingredient interrupts it,
 * EndAddNewIngredient puts a pooled symbol into the row. Symbols leave either because the row is
 * full or because the flask is emptied. Tick drops the dead ones, places the rest and advances
 * both flashes, whose timers are negative while they are off.
 */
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
  f("symbolPoolCount", symbolPoolCount), f("motion", motion);
  f("newIngredientFlashTime", newIngredientFlashTime), f("balloonSymbolFlashTime", balloonSymbolFlashTime);
  f("newIngredientAlphaCurve", newIngredientAlphaCurve);
  f("newIngredientOffsetXCurve", newIngredientOffsetXCurve), f("lightHaloAlphaCurve", lightHaloAlphaCurve);
  f("balloonSymbolAlphaCurve", balloonSymbolAlphaCurve);
}

static void SetAlpha(SpriteRenderer& renderer, float alpha) {
  renderer.SetColor(renderer.GetColor().WithAlpha(alpha));
}

void MixPanel::Setup() {
  for (const Ref<SpriteRenderer>& hidden : {newIngredientRenderer, balloonSymbolRenderer, lightHalo})
    SetAlpha(*hidden, 0);
  newIngredientInitLocalPos_ = newIngredientRenderer->Owner().LocalPosition();
  // The row keeps pointers into this vector, so it must not grow after Setup.
  for (int i = 0; i < symbolPoolCount; ++i)
    mixSymbolsPool_.emplace_back(*Instantiate(symbolTemplate, &Owner()));
}

// --- Into the row

void MixPanel::AddIngredient(LabFluidComponentType componentType) {
  const auto found = std::ranges::find(symbols, componentType, &MixSymbol::componentType);
  // A component without an entry in symbols adds nothing.
  if (found != symbols.end()) StartAddNewIngredient(found->spriteSymbol);
}

void MixPanel::SetLabMix(const LabMix& mix) {
  // Each call ends the flash of the one before, so all but the last picture join the row at once
  // and the last one blinks. The row is not cleared first.
  for (LabFluidComponentType component : mix.Components()) AddIngredient(component);
}

void MixPanel::StartAddNewIngredient(const Ref<Sprite>& sprite) {
  // Must come before the sprite is replaced, because the unfinished ingredient takes its picture
  // from the same renderer.
  if (currentNewIngredientFlashTime_ >= 0) EndAddNewIngredient();
  MakeRoom();
  currentNewIngredientFlashTime_ = 0;
  newIngredientRenderer->SetSprite(sprite);
  newIngredientRenderer->Owner().SetLocalPosition(newIngredientInitLocalPos_);
  lightBulb->SetSprite(lightBulbOn);
}

// Who comes first goes first.
void MixPanel::MakeRoom() {
  const size_t most = static_cast<size_t>(maxIngredients), count = activeIngredients_.size();
  if (count < most) return;
  // One more than the surplus, to leave a place for the newcomer: with 5 allowed and 5 in the row,
  // one has to go. Symbols still disappearing count too, and are killed at once if their turn
  // comes.
  const size_t tooMany = count - most + 1;
  for (size_t i = 0; i < tooMany; ++i) {
    PooledMixSymbol& oldest = *activeIngredients_[i];
    if (oldest.IsDisappearing()) {
      oldest.KillNow();
      continue;
    }
    oldest.Disappear(0, false, false);
    oldest.RemovePlusImmediate();
  }
  // The symbol that now leads the row has nothing before it to be added to. With maxIngredients at
  // 1 all of them go, and the check keeps the index inside the row.
  if (tooMany < count) activeIngredients_[tooMany]->RemovePlus();
}

void MixPanel::EndAddNewIngredient() {
  PooledMixSymbol& symbol = mixSymbolsPool_[currentPoolPointer_];
  // The pool is used in a ring: with 10 symbols, index 9 is followed by 0.
  currentPoolPointer_ = (currentPoolPointer_ + 1) % mixSymbolsPool_.size();
  // A symbol that comes round again may still be in the row, and must not stand there twice.
  std::erase(activeIngredients_, &symbol);
  const auto leaving = std::ranges::count_if(
      activeIngredients_, [](const PooledMixSymbol* one) { return one->IsEmptiedFromFlask(); });
  // Symbols that leave with the flask's liquid belong to the old mix. If the row holds nothing
  // else, or is empty, the newcomer starts a new mix and gets no plus.
  const bool isFirst = static_cast<size_t>(leaving) == activeIngredients_.size();
  symbol.SetAndAppear(newIngredientRenderer->GetSprite(), newIngredientRenderer->Owner().Position());
  if (!isFirst) symbol.ActivatePlus();
  activeIngredients_.push_back(&symbol);
  currentNewIngredientFlashTime_ = -1;
  SetAlpha(*newIngredientRenderer, 0);
  SetAlpha(*lightHalo, 0);
  lightBulb->SetSprite(lightBulbOff);
}

void MixPanel::EmptyAllIngredients(bool downwards) {
  static constexpr float kBetween = 0.08f;
  // The blinking ingredient joins the row first, so that it leaves with the others.
  if (currentNewIngredientFlashTime_ >= 0) EndAddNewIngredient();
  for (size_t i = 0; i < activeIngredients_.size(); ++i)
    activeIngredients_[i]->Disappear(downwards ? kBetween * static_cast<float>(i) / motion.disappearTime : 0,
                                     downwards, true);
}

// --- Each frame

void MixPanel::Tick() {
  const float seconds = Time::DeltaTime();
  MoveRow(seconds);
  if (currentNewIngredientFlashTime_ >= 0) FlashNewIngredient(seconds);
  if (currentBalloonFlashTime_ >= 0) FlashBalloonSymbol(seconds);
}

// Only one at a time is thrown away to make room.
void MixPanel::MoveRow(float seconds) {
  std::erase_if(activeIngredients_, [](const PooledMixSymbol* one) { return one->IsDead(); });
  const auto thrownAway =
      static_cast<size_t>(std::ranges::count_if(activeIngredients_, [](const PooledMixSymbol* one) {
        return one->IsDisappearing() && !one->IsEmptiedFromFlask();
      }));
  // From two on, the front of the row is cut off without waiting for the animation, and the symbol
  // after each cut loses its plus.
  for (size_t i = 0; thrownAway > 1 && i < thrownAway; ++i) {
    activeIngredients_[i]->KillNow();
    if (i + 1 < activeIngredients_.size()) activeIngredients_[i + 1]->RemovePlusImmediate();
  }
  const float middle = static_cast<float>(maxIngredients - 1) / 2;
  // Places are centred on the middle: with 5 and a spacing of 0.54, place 0 lies at -1.08 and
  // place 4 at 1.08. While a symbol is thrown away, counting starts at -1, so it moves out to
  // -1.62 and the rest close up behind it.
  float place = thrownAway > 0 ? -1 : 0;
  for (PooledMixSymbol* one : activeIngredients_) {
    const Vector3 aside(ingredientSpacing * (place++ - middle), 0, 0);
    one->Update(motion, initSymbolPosition->LocalPosition() + aside, seconds);
  }
}

void MixPanel::FlashNewIngredient(float seconds) {
  currentNewIngredientFlashTime_ += seconds;
  if (currentNewIngredientFlashTime_ > newIngredientFlashTime) return EndAddNewIngredient();
  const float share = currentNewIngredientFlashTime_ / newIngredientFlashTime;
  SetAlpha(*newIngredientRenderer, newIngredientAlphaCurve(share));
  SetAlpha(*lightHalo, lightHaloAlphaCurve(share));
  newIngredientRenderer->Owner().SetLocalPosition(newIngredientInitLocalPos_ +
                                                  Vector3(newIngredientOffsetXCurve(share), 0, 0));
}

// --- The balloon

void MixPanel::StartBalloonSymbolFlash() {
  if (!activeIngredients_.empty() || currentNewIngredientFlashTime_ >= 0) currentBalloonFlashTime_ = 0;
}

void MixPanel::StopBalloonSymbolFlash() {
  currentBalloonFlashTime_ = -1;
  SetAlpha(*balloonSymbolRenderer, 0);
}

// For as long as it is pumped.
void MixPanel::FlashBalloonSymbol(float seconds) {
  static constexpr float kAgain = 0.666f;
  currentBalloonFlashTime_ += seconds;
  if (currentBalloonFlashTime_ > balloonSymbolFlashTime) {
    // Asked only at the end of a round, so letting go of the button doesn't cut the flash short.
    if (!Laboratory::Here().mixLiquidButton->IsPressed() || activeIngredients_.empty())
      return StopBalloonSymbolFlash();
    // Skips the fade-in when repeating. With the default 2 s this is the share 0.333, where the
    // default curve has the same 0.3 as at its end, so the alpha doesn't jump.
    currentBalloonFlashTime_ = kAgain;
  }
  SetAlpha(*balloonSymbolRenderer,
           balloonSymbolAlphaCurve(currentBalloonFlashTime_ / balloonSymbolFlashTime));
}

}  // namespace Creakhall
