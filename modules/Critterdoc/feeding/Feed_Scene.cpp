/*
 * Marks the selected character as healed, brings in the guest template of the same name below this
 * object, and places the two walls when the scene starts.
 */
#include "engine/physics2d/Colliders2D.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Critterdoc/feeding/Feed_Animal.h"
#include "modules/Critterdoc/game/Game_Controller.h"
#include "modules/Critterdoc/heal/Heal_Snakey.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Critterdoc {

// Before anything starts: the foods look for the guest.
void Feed_Scene::OnCreate() {
  const std::string& name = Game_Controller::SelectedCharacter;
  auto known = Game_Controller::HealedAnimal->find(name);
  // A name that is not in the map is passed over, not added.
  if (known != Game_Controller::HealedAnimal->end()) known->second = true;
  if (Ref<SceneObject> guest = Toolkit::Visit::Load<SceneObject>("FeedAnimals/" + name + ".template"))
    Instantiate(guest, &Owner());
}

void Feed_Scene::OnStart() { PlaceWalls(LeftWall, RightWall); }

}  // namespace Critterdoc
