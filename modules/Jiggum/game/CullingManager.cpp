/*
 * Tick loads and releases sections around the camera's view and decides which characters act and
 * show. Draw paints sections and objects of the current realm, with a margin of its own.
 */
#include "modules/Jiggum/game/CullingManager.h"

#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

// Keep this below LogicCullingExpand, 15 by default: somebody 12 units outside the view then
// stands still while the sections there are still loaded.
static constexpr float kCharacters = 10;

void CullingManager::Fields(FieldVisitor& f) {
  f("LogicCullingExpand", LogicCullingExpand), f("RenderCullingExpand", RenderCullingExpand);
}

// Somebody far away stands still, so that he never walks where nothing is loaded.
void CullingManager::Tick() {
  World& world = *Jellies::CurrentWorld();
  const Rect view = GameCamera::Instance()->GetFrustum(), logic = Grown(view, LogicCullingExpand);
  world.CurrentRealm().sections.LoadSectionsIn(logic);
  // Only the current realm loads, but both release, so the other one doesn't hold on to sections
  // far from the view.
  for (Realm* realm : {&world.CurrentRealm(), &world.NotCurrentRealm()})
    realm->sections.ReleaseSectionsOutsideOf(logic);
  const Rect near = Grown(view, kCharacters);
  world.characters.VisitLoaded([&](JCharacterController& character) {
    character.SetActive(near.Overlaps(character.Bounds()));
    character.SetVisible(view.Overlaps(character.Bounds()));
  });
}

void CullingManager::Draw(const Rect& view) {
  const Rect seen = Grown(view, RenderCullingExpand);
  Realm& here = Jellies::Here();
  here.sections.Render(seen, Jellies::Drawing());
  // The platform has a wider margin of 24 and is painted even if the object itself is then
  // skipped.
  here.objects.VisitObjects([&](JellyObject& object) {
    if (object.Is(JObjectType::MovingObject) && seen.Overlaps(Grown(object.GetGridBounds(), 24)))
      Jellies::Objects().Painter(ObjectLayer::Moving).PaintPlatform(object, object.Foot());
    if (!seen.Overlaps(object.GetGridBounds())) return;
    const ObjectLayer layer = object.Blueprint->BackgroundObject ? ObjectLayer::Behind : ObjectLayer::Front;
    Jellies::Objects().Painter(layer).Paint(object, object.Foot());
  });
}

}  // namespace Jiggum
