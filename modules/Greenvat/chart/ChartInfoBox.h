/*
 * Declares the box that names a species and shows its care icons, along with the icon types. The
 * box keeps its resting height and slides to or from an offset of it on each Tick.
 */
#pragma once
// What the chosen species is called, and what care makes something of it.
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/ui/Text.h"
#include "modules/Greenvat/game/UpdateManager.h"
#include "modules/Greenvat/plants/PlantHub.h"

namespace Greenvat {

// The values are separate bits, but an icon holds one type: a sum such as 3 matches no case and
// stays hidden.
enum class PlantCareIconType { Nutrition = 1, Water = 2, Light = 4, CrossBreed = 8 };

class ChartInfoBox : public UpdateManagedBehaviour, public ISetuppable, public ITickable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return 1; }
  void Tick() override;
  void AnimateIn();
  void AnimateOut();
  void PopulateWithPlantBlueprint(const PlantHub& hub, const PlantBlueprint& species, bool crossBreed);

 private:
  struct ChartCareIcon {
    PlantCareIconType iconType = PlantCareIconType::Nutrition;
    engine::Ref<engine::SceneObject> object;
    void Fields(engine::FieldVisitor& f) { f("iconType", iconType), f("object", object); }
  };
  void Animate(float to);
  engine::Ref<engine::Text> localizedText, latinText;
  std::vector<ChartCareIcon> careIcons;
  float offsetY = 12, duration = 0.6f, iconWidth = 2.1f, iconGap = 0.5f, firstIcon = -5.4f;
  engine::Curve curve = engine::Curve::Ease(0, 1);

  // time_ starts far beyond the default duration, so no slide is under way at first.
  float originalY_ = 0, from_ = 0, to_ = 0, time_ = 100;
};

}  // namespace Greenvat
