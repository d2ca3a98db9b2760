/*
 * Describes a roll as lines of text that are read into a Toolkit::FoodText. The constructor
 * gathers the colours of the layers from the outside in and the looks of up to three foods, and
 * shuffles those foods. Describe just computes from these, so calling it again gives the same
 * text. It needs at least one layer.
 */
#include "modules/Rollmira/rolling/RollText.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "modules/Rollmira/game/Utils.h"

using namespace engine;

namespace Rollmira {

static constexpr float kSheet = 0.05f, kLayer = 0.08f;  // how thick they are

template <class... Values>
static std::string Line(const char* form, Values... values) {
  // Text beyond 199 characters is cut off.
  char line[200];
  std::snprintf(line, sizeof(line), form, values...);
  return line;
}

// Alpha is left out; 255, 128, 0 is printed as FF8000.
static unsigned Hex(Color32 color) { return static_cast<unsigned>(color.r << 16 | color.g << 8 | color.b); }
static Color32 Paler(Color32 color) { return Color32(Lerp(Color(color), Color::White(), 0.45f)); }

// The largest first; of neighbours of one kind, the second comes later.
static std::vector<Ref<FoodInstance>> InOrder(const std::vector<RollIngredient>& ingredients) {
  std::vector<Ref<FoodInstance>> foods, front, back;
  for (const RollIngredient& one : ingredients)
    if (one.food && !one.food->Destroyed()) foods.push_back(one.food->foodInstance);
  auto volume = [](const Ref<FoodInstance>& food) {
    Vector3 size = food->displayMesh->GetBounds().Size();
    return size.x * size.y * size.z;
  };
  std::sort(foods.begin(), foods.end(), [&](const auto& a, const auto& b) { return volume(a) > volume(b); });
  for (const Ref<FoodInstance>& food : foods) {
    // The same rule as in RollBody.cpp. If one changes, the other must too, or the two may pick
    // different foods for the same roll.
    bool repeats = !front.empty() && front.back()->blueprint->type == food->blueprint->type;
    (repeats ? back : front).push_back(food);
  }
  front.insert(front.end(), back.begin(), back.end());
  return front;
}

RollText::RollText(RollShape shape, const std::vector<RollLayerObject>& sheets,
                   const std::vector<RollIngredient>& ingredients)
    : cone(shape == RollShape::Cone) {
  constexpr size_t kMaxFoodsInRoll = 3;
  for (const RollLayerObject& sheet : sheets)
    for (int i = 0; i < sheet.numberOfLayers; ++i) layers.emplace_back(sheet.rollLayerBlueprint->color);
  std::vector<Ref<FoodInstance>> foods = InOrder(ingredients);
  foods.resize(std::min(foods.size(), kMaxFoodsInRoll));
  Utils::ShuffleArray(foods);
  for (const Ref<FoodInstance>& food : foods) fillings.push_back(FoodLook::Of(*food));
}

// From one end to the other; a cone is thin at the first.
static std::string Tube(Color32 color, float y, float z, float wide, bool cone) {
  float thin = cone ? 0.3f : 1;
  // Offset and width shrink by one factor, so the fillings of a cone draw together towards its
  // tip: a y of 0.2 starts as 0.06.
  return Line("tube %06X along -1.4,%.3f,%.3f 1.4,%.3f,%.3f wide %.3f %.3f", Hex(color), y * thin, z * thin,
              y, z, wide * thin, wide);
}

Toolkit::FoodText RollText::Describe() const {
  Toolkit::FoodText text;
  text.cell = 0.08f;
  text.error = 0.006f;
  float more = static_cast<float>(layers.size()) - 1, wide = 0.46f + 0.05f * more;
  auto part = [&](const std::string& line) { text.parts.emplace_back().ReadText(line); };
  auto inside = [&](const std::string& line) { text.inside.emplace_back().ReadText(line); };
  part(Tube(layers[0], 0, 0, wide, cone));
  part("end 1,0,0 1.05");
  part("end -1,0,0 1.05");
  inside(Line("shell %06X", Hex(layers[0])));
  float deep = kSheet;
  // deep ends one kLayer past the last shell: three layers have shells at 0.05 and 0.13 and leave
  // 0.21, which is why the room below gets one kLayer back.
  for (size_t i = 1; i < layers.size(); ++i, deep += kLayer)
    inside(Line("shell %06X deep %.3f", Hex(layers[i]), deep));
  // A sheet alone is wound around itself.
  if (layers.size() == 1) inside(Line("shell %06X deep %.3f", Hex(Paler(layers[0])), deep));
  // With a width of 0.46 the further shells come at 0.13, 0.21, 0.29 and 0.37, the colour and the
  // paler one in turn; 0.45 is past the limit of 0.36.
  if (layers.size() == 1 && fillings.empty())
    for (deep += kLayer; deep < wide - 0.1f; deep += 2 * kLayer) {
      inside(Line("shell %06X deep %.3f", Hex(layers[0]), deep));
      inside(Line("shell %06X deep %.3f", Hex(Paler(layers[0])), deep + kLayer));
    }
  size_t count = std::min<size_t>(fillings.size(), 3);
  // They touch neither each other nor the layers.
  float room = wide - std::max(deep - (layers.size() > 1 ? kLayer : 0), kSheet) - 0.04f;
  // With one layer the room is 0.37. Two fillings then get 0.163 and lie 0.207 from the middle, so
  // they are 0.414 apart and need just 0.326.
  float thick = count == 1 ? room * 0.75f : count == 2 ? room * 0.44f : room * 0.4f;
  for (size_t i = 0; i < count; ++i) {
    float angle = static_cast<float>(i) / static_cast<float>(count) * 2 * kPi + 0.5f;
    float away = count == 1 ? 0 : room - thick;
    float y = away * std::sin(angle), z = away * std::cos(angle);
    inside(Tube(fillings[i].skin, y, z, thick, cone));
    inside(Tube(fillings[i].flesh, y, z, thick * 0.72f, cone) + " within");
  }
  return text;
}

}  // namespace Rollmira
