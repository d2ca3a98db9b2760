/*
 * Stretches a unit food mesh along x, twists it around that axis, and paints it with the skin and
 * flesh colours that FoodLook takes from the food.
 */
#include "modules/Rollmira/shaping/Extrusion.h"

using namespace engine;

namespace Rollmira {

FoodLook FoodLook::Of(const FoodInstance& food) {
  return {food.Look()->Colors().matters.front().color, Color32(food.GetParticleColor())};
}

Ref<Toolkit::FoodMesh> Extrusion::Make(const Toolkit::FoodMesh& shape, const FoodLook& look) const {
  Toolkit::FoodModel model;
  model.mesh = shape;
  model.colors = shape.Colors();
  model.boiled = Color32(shape.BoiledColor());
  for (Toolkit::FoodColors::Skin& skin : model.colors.skins) skin.color = look.skin;
  for (Toolkit::FoodColors::Matter& matter : model.colors.matters) matter.color = matter.inner = look.flesh;
  // After the loop, which would paint flesh over it.
  model.colors.matters[0].color = model.colors.matters[0].inner = look.skin;
  // The shape is already two long: length 3 gives the factor 1.5.
  Vector3 size(length / 2, girth, girth);
  for (size_t i = 0; i < model.mesh.positions.size(); ++i) {
    Vector3 &place = model.mesh.positions[i], &normal = model.mesh.normals[i];
    place = Scale(place, size);
    // place.x is scaled by now, so 90 degrees a unit turns a point at x = 2 by 180.
    Quaternion turn = Quaternion::AngleAxis(twist * place.x, {1, 0, 0});
    place = turn * place;
    normal = turn * Vector3(normal.x / size.x, normal.y / size.y, normal.z / size.z).Normalized();
  }
  model.whole = model.mesh.BoundsOfPositions();
  return MakeAsset<Toolkit::FoodMesh>(std::move(model));
}

}  // namespace Rollmira
