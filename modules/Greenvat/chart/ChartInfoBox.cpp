/*
 * Slides the info box between two heights and fills it with the names and care icons of a species.
 * AnimateIn and AnimateOut only set a target; Tick then moves the box along the curve, so it must
 * run for anything to be seen. Setup has to come first, as both targets are measured from the
 * height it stores. Filling the box is independent of the sliding.
 */
#include "modules/Greenvat/chart/ChartInfoBox.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "framework/texts/toys/Locale.h"

using namespace engine;
using Vorna::Locale;

namespace Greenvat {

void ChartInfoBox::Fields(FieldVisitor& f) {
  f("localizedText", localizedText), f("latinText", latinText), f("careIcons", careIcons);
  f("offsetY", offsetY), f("duration", duration), f("iconWidth", iconWidth), f("iconGap", iconGap),
      f("firstIcon", firstIcon), f("curve", curve);
}

void ChartInfoBox::Setup() {
  originalY_ = Owner().LocalPosition().y;
  // Both ends are the resting height, so Tick keeps the box in place until a first target is set.
  from_ = to_ = originalY_;
}

void ChartInfoBox::Animate(float to) {
  // Asking again for the same target doesn't restart the slide, so repeated calls do no harm.
  if (to_ == to) return;
  // Starting from the present height lets a slide be turned round halfway without a jump.
  from_ = Owner().LocalPosition().y;
  to_ = to;
  time_ = 0;
}
void ChartInfoBox::AnimateIn() { Animate(originalY_ + offsetY); }
void ChartInfoBox::AnimateOut() { Animate(originalY_); }

void ChartInfoBox::Tick() {
  time_ += Time::DeltaTime();
  // The lower bound keeps a duration of 0 from dividing by zero; the box then arrives almost at
  // once.
  const float share = curve(Clamp01(time_ / std::max(0.01f, duration)));
  Vector3 place = Owner().LocalPosition();
  place.y = Lerp(from_, to_, share);
  Owner().SetLocalPosition(place);
}

// Nobody has named those that were bred, and the special ones have a Latin name only. Icons that don't apply
// take no room.
void ChartInfoBox::PopulateWithPlantBlueprint(const PlantHub& hub, const PlantBlueprint& species,
                                              bool crossBreed) {
  static constexpr const char *kNobody = "???", *kNoName = "No name";
  latinText->SetText(crossBreed ? kNobody : Locale::GetLocalizedString(species.name, kNoName, "latin"));
  localizedText->SetText(crossBreed                    ? kNobody
                         : species.isSpecialCrossBreed ? ""
                                                       : Locale::GetLocalizedString(species.name, kNoName));
  auto applies = [&](PlantCareIconType type) {
    switch (type) {
      case PlantCareIconType::Nutrition:
        return species.likedNutrients.size() >= 2 || species.EvolutionBy(NurtureEffectType::Fast);
      case PlantCareIconType::Water:
        return species.likesWater;
      case PlantCareIconType::Light:
        return species.likesLight;
      case PlantCareIconType::CrossBreed:
        return std::ranges::any_of(hub.Plants(), [&](const PlantBlueprint& other) {
          return other.crossBreedA == species.type || other.crossBreedB == species.type;
        });
    }
    // Reached only by a value that is none of the four types, such as one from the scene's data;
    // its icon stays hidden.
    return false;
  };
  float x = firstIcon;
  for (const ChartCareIcon& icon : careIcons) {
    const bool isShown = applies(icon.iconType);
    icon.object->SetActive(isShown);
    if (!isShown) continue;
    const Vector3 place = icon.object->LocalPosition();
    // x is the left edge of the next free slot and an icon is placed by its middle. With the
    // defaults the first shown icon is at -5.4 + 1.05 = -4.35 and the second at -2.8 + 1.05 =
    // -1.75.
    icon.object->SetLocalPosition({x + iconWidth / 2, place.y, place.z});
    x += iconWidth + iconGap;
  }
}

}  // namespace Greenvat
