/*
 * Dresses the box in one pattern out of a list: picture, dish, sill, shade and outside colour
 * change together. The start and a random switch draw an index from the bag and apply it at once.
 * A switch to the next one runs a routine over several frames, which lays a second backdrop over
 * the first and ends in the same immediate switch. currentBoxPattern_ ties the two ways together,
 * and isScrolling_ keeps a second blend from starting during the first.
 */
#include "modules/Facelet/box/ChangeBackgroundPattern.h"

#include <algorithm>
#include <numeric>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Facelet/box/AnimateBox.h"
#include "modules/Facelet/sounds/Sounds.h"

using namespace engine;

namespace Facelet {

size_t PatternBag::Draw(size_t count) {
  if (left_.empty()) {
    left_.resize(count);
    std::iota(left_.begin(), left_.end(), size_t{0});
  }
  // The bound leaves out the highest index until it is alone: of four, 3 comes last, so the next
  // bag can't begin with it. With one left, max keeps the range from being empty.
  auto chosen = left_.begin() + Random::Range(0, std::max(1, static_cast<int>(left_.size()) - 1));
  size_t index = *chosen;
  left_.erase(chosen);
  return index;
}

void ChangeBackgroundPattern::Fields(FieldVisitor& f) {
  f("patterns", patterns), f("backdrop", backdrop), f("nextBackdrop", nextBackdrop), f("dish", dish);
  f("sill", sill), f("shades", shades), f("animateBox", animateBox), f("sound", sound);
}

void ChangeBackgroundPattern::OnStart() { SwitchToRandomBoxTexture(); }

void ChangeBackgroundPattern::SetDish(const Color& color) {
  dish->Get<Renderer>()->OwnMaterial().SetMainColor(color);
}

void ChangeBackgroundPattern::SetSill(const Color& color) {
  sill->Get<Renderer>()->OwnMaterial().SetMainColor(color);
}

void ChangeBackgroundPattern::SetShade(const Color& color) {
  for (const Ref<SpriteRenderer>& one : shades->GetAllBelow<SpriteRenderer>()) one->SetColor(color);
}

static void Line(const SceneObject& box, const Ref<Sprite>& picture) {
  for (const Ref<SpriteRenderer>& wall : box.GetAllBelow<SpriteRenderer>(Inactive::kInclude))
    wall->SetSprite(picture);
}

void ChangeBackgroundPattern::SwitchToRandomBoxTexture() {
  SwitchToBoxTexture(randomBoxTextures_.Draw(patterns.size()));
}

void ChangeBackgroundPattern::SwitchToBoxTexture(size_t index) {
  currentBoxPattern_ = index;
  Line(*backdrop, patterns[index].picture);
  SetDish(patterns[index].dish);
  SetSill(patterns[index].outside);
  animateBox->SetBoxOutsideColor(patterns[index].outside);
  SetShade(patterns[index].shade);
}

void ChangeBackgroundPattern::SwitchToNextBoxTexture() {
  if (isScrolling_) return;
  randomBoxTextures_.Refill();
  PlaySound(sound);
  // After the last pattern comes the first: of five, 4 leads to (4 + 1) % 5 = 0.
  StartRoutine(Scroll((currentBoxPattern_ + 1) % patterns.size()));
}

// The new one blends in over the old one, from above.
Routine ChangeBackgroundPattern::Scroll(size_t index) {
  constexpr float kTime = 0.7f;
  isScrolling_ = true;
  const BoxPattern before = patterns[currentBoxPattern_];
  animateBox->SetBoxOutsideColor(patterns[index].outside);
  Line(*nextBackdrop, patterns[index].picture);
  std::vector<Ref<SpriteRenderer>> walls = nextBackdrop->GetAllBelow<SpriteRenderer>(Inactive::kInclude);
  Vector3 place = nextBackdrop->LocalPosition();
  nextBackdrop->SetActive(true);
  // Clamping makes the last pass run at exactly t = 1. At t = 0.5 the new picture is half opaque
  // and 0.75 above its place, while the dish has its new colour already.
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / kTime);
    for (const Ref<SpriteRenderer>& wall : walls) wall->SetColor(wall->GetColor().WithAlpha(t));
    nextBackdrop->SetLocalPosition(place + Vector3(0, 1.5f * (1 - t), 0));
    SetDish(Lerp(before.dish, patterns[index].dish, 2 * t));
    SetSill(Lerp(before.outside, patterns[index].outside, t));
    SetShade(Lerp(before.shade, patterns[index].shade, t));
  }
  // Back in place, as the next blend reads its resting place from here.
  nextBackdrop->SetLocalPosition(place);
  nextBackdrop->SetActive(false);
  SwitchToBoxTexture(index);
  isScrolling_ = false;
}

}  // namespace Facelet
