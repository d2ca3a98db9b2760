#pragma once
// How a mix looks: four colours and a pattern. The flask, the balloons and the monster all wear it.
#include "engine/render/Renderer.h"
#include "modules/Creakhall/laboratory/LabFluids.h"

namespace Creakhall {

struct LabMixLook {
  int colorSet = -1;  // none: the usual one
  LabPattern pattern = LabPattern::Plain;
  // The same mix always looks the same: its number is the seed.
  static LabMixLook Draw(const LabMixRenderModification& modification, engine::RandomSource& random,
                         const LabMixLook& before);
};

class LabMonsterColorSetController : public engine::Component {
 public:
  struct ColorSetInfo {
    std::vector<engine::Color> colors;
    void Fields(engine::FieldVisitor& f) { f("colors", colors); }
  };
  void Fields(engine::FieldVisitor& f) override {
    f("colorSets", colorSets), f("defaultColorSet", defaultColorSet);
  }
  const ColorSetInfo& ColorSetToColors(int colorSet) const {
    return colorSets.at(static_cast<size_t>(colorSet < 0 ? defaultColorSet : colorSet));
  }

 private:
  std::vector<ColorSetInfo> colorSets;
  int defaultColorSet = 0;
};

// The material of everything below an object that has a skin. It changes softly.
class LabSkin {
 public:
  void Setup(engine::SceneObject& body);
  void SetMaterial(const engine::Material& material);  // of another kind: the look stays
  void SetLook(const LabMixLook& look, bool atOnce = false);
  void Tick(float seconds);
  const LabMixLook& Look() const { return look_; }
  const engine::Ref<engine::Material>& GetMaterial() const { return material_; }
  static constexpr int kColors = 4;
  static constexpr const char* kColorNames[kColors] = {"_ColorSet1", "_ColorSet2", "_ColorSet3",
                                                       "_ColorSet4"};
  const engine::Color& ShownColor(size_t place) const { return colors_[place]; }

 private:
  std::vector<engine::Ref<engine::Renderer>> renderers_;
  engine::Ref<engine::Material> material_;
  LabMixLook look_;
  engine::Color colors_[kColors];
  LabPattern shown_ = LabPattern::Plain;
  float opacity_ = 0;  // of the pattern
};

}  // namespace Creakhall
