/*
 * Gives a copy of a figure's mesh other colours: a vertex near enough to one of the species' four
 * colours is shifted by the difference to the wanted one.
 */
#include "modules/Greenvat/figure/FigureColors.h"

#include <array>

#include "engine/render/Mesh.h"

using namespace engine;

namespace Greenvat {

static float Away(const Color& a, const Color& b) {
  const Vector3 way(a.r - b.r, a.g - b.g, a.b - b.b);
  return way.Length();
}

// Eyes, mouths and cheeks are like none of the species' colours, and stay.
Ref<Mesh> InColors(const Mesh& figure, const ColorSet& own, const ColorSet& wanted, bool hasFace) {
  static constexpr float kAlike = 0.34f;
  static constexpr Color kWhite(1, 1, 1, 1);
  const std::array<Color, 4> from{own.body, own.head, own.leaf, own.accent},
      to{wanted.body, wanted.head, wanted.leaf, wanted.accent};
  Ref<Mesh> mesh = figure.Copy();
  for (Color32& vertex : mesh->colors) {
    const Color color(vertex);
    if (hasFace && Away(color, kWhite) < 0.02f) continue;
    size_t nearest = 0;
    for (size_t i = 1; i < from.size(); ++i)
      if (Away(color, from[i]) < Away(color, from[nearest])) nearest = i;
    // Too far from all four to be a shade of them.
    if (Away(color, from[nearest]) > kAlike) continue;
    const Color &before = from[nearest], &after = to[nearest];
    // The distance from the old colour is kept as the shade: 0.4 beside 0.5 becomes 0.7 beside
    // 0.8. Alpha stays.
    vertex = Color32(Color(Clamp01(after.r + color.r - before.r), Clamp01(after.g + color.g - before.g),
                           Clamp01(after.b + color.b - before.b), color.a));
  }
  mesh->Changed();
  return mesh;
}

}  // namespace Greenvat
