#include "modules/Rollmira/rolling/RollText.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

using namespace engine;

namespace Rollmira {

static constexpr float kSheet = 0.05f, kLayer = 0.08f;  // how thick they are

template <class... Values>
static std::string Line(const char* form, Values... values) {
  char line[200];
  std::snprintf(line, sizeof(line), form, values...);
  return line;
}

static unsigned Hex(Color32 color) { return static_cast<unsigned>(color.r << 16 | color.g << 8 | color.b); }
static Color32 Paler(Color32 color) { return Color32(Lerp(Color(color), Color::White(), 0.45f)); }

// From one end to the other; a cone is thin at the first.
static std::string Tube(Color32 color, float y, float z, float wide, bool cone) {
  float thin = cone ? 0.3f : 1;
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
  for (size_t i = 1; i < layers.size(); ++i, deep += kLayer)
    inside(Line("shell %06X deep %.3f", Hex(layers[i]), deep));
  // A sheet alone is wound around itself.
  if (layers.size() == 1) inside(Line("shell %06X deep %.3f", Hex(Paler(layers[0])), deep));
  if (layers.size() == 1 && fillings.empty())
    for (deep += kLayer; deep < wide - 0.1f; deep += 2 * kLayer) {
      inside(Line("shell %06X deep %.3f", Hex(layers[0]), deep));
      inside(Line("shell %06X deep %.3f", Hex(Paler(layers[0])), deep + kLayer));
    }
  size_t count = std::min<size_t>(fillings.size(), 3);
  // They touch neither each other nor the layers.
  float room = wide - std::max(deep - (layers.size() > 1 ? kLayer : 0), kSheet) - 0.04f;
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
