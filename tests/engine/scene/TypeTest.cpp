// What content calls a class.
#include "engine/core/Type.h"
#include "tests/engine/scene/WorldTest.h"

namespace engine {
// In the engine's own namespace, whose name is not part of what content calls it.
struct Lantern : Component {};
}  // namespace engine

namespace Garden {
struct Gnome : engine::Component {};
struct Rake : engine::Component {};
struct Door : engine::Component {};
namespace Shed {
// Shares its short name with Garden::Door, so "Door" alone finds neither.
struct Door : engine::Component {};
}  // namespace Shed
template <class Fruit>
struct Basket : engine::Component {};

// Without a text the name is made from the namespaces and the class, joined by dots. A given text
// replaces that name, so Rake is found as Garden.Tool or Tool but not as Garden.Rake.
TYPES {
  engine::Types::Add<Gnome, Door, Shed::Door, engine::Lantern>();
  engine::Types::Add<Basket<int>>("Garden.FruitBasket");
  engine::Types::Add<Rake>("Garden.Tool");
}
}  // namespace Garden

using namespace engine;

TEST_F(WorldTest, ContentKnowsClassesByTheirNames) {
  Types::AddFolders();
  // Adding the same classes a second time must not log anything about duplicates.
  Types::AddFolders();  // as each test does
  EXPECT_EQ(Logged(), "");
  struct {
    const char* name;
    const Type* type;
  } cases[] = {
      {"Garden.Gnome", &TypeOf<Garden::Gnome>()},
      {"Gnome", &TypeOf<Garden::Gnome>()},
      {"Lantern", &TypeOf<Lantern>()},
      {"engine.Lantern", nullptr},
      {"Garden.Shed.Door", &TypeOf<Garden::Shed::Door>()},
      {"Garden.Door", &TypeOf<Garden::Door>()},
      {"Door", nullptr},  // which of the two?
      {"Garden.FruitBasket", &TypeOf<Garden::Basket<int>>()},
      {"Tool", &TypeOf<Garden::Rake>()},
      {"Garden.Rake", nullptr},
  };
  for (const auto& c : cases) EXPECT_EQ(Types::Find(c.name), c.type) << c.name;
  // An object's type gives the full name, even where a short one would do.
  EXPECT_EQ(SceneObject::Create("gnome")->Add<Garden::Gnome>()->GetType().name, std::string("Garden.Gnome"));
}
