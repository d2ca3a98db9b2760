// The app, but for one thing: whoever is met first in the haunted house brings the four others along.
#include "app/types/TheApp.h"
#include "engine/core/Log.h"
#include "engine/player/Startup.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/game/ModuleAssets.h"
#include "modules/Hushwick/people/VictimContainer.h"
#include "modules/Hushwick/people/VictimMetaData.h"

using namespace engine;
using namespace Hushwick;

namespace {

class Party : public Component {
 public:
  void OnFrame() override {
    std::vector<Ref<VictimContainer>> guests = World::FindAll<VictimContainer>();
    if (guests.empty() || guests[0]->VictimName().empty() || !RoomsHandler::IsNormalRoom()) return;
    if (next_ == 5) {
      Log::Info("the party has " + std::to_string(guests.size()) + " guests");
      return SetEnabled(false);
    }
    std::string name = ModuleAssets::VictimNames()[next_++];
    if (name == guests[0]->VictimName()) return;
    VictimMetaData::currentVictim = name;  // a guest asks for its name in the next frame
    Ref<SceneObject> original = ModuleAssets::Load<SceneObject>(name + ".template");
    if (original)
      Instantiate(original)->SetPosition(guests[0]->Owner().Position() +
                                         Vector3(0.3f * static_cast<float>(next_), 0, 0));
  }

 private:
  size_t next_ = 0;
};

void Invite() {
  Ref<SceneObject> object = SceneObject::Create("Party");
  World::KeepForever(*object);
  object->Add<Party>();
}

void Start() {
  TheApp().start();
  Startup::Add(Stage::kAfterFirstScene, &Invite);
}

}  // namespace

int main(int argc, char** argv) {
  App app = TheApp();
  app.start = &Start;
  return Play(argc, argv, app);
}
