/*
 * Pokes two layers of a living picture and checks over 60 frames that each hops about 0.9 high and
 * comes down where it stood, whatever motion it has of its own.
 */
#include "tests/engine/scene/SetField.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/pictures/LivingPicture.h"

using namespace engine;
using namespace Pictures;

TEST_F(WorldTest, APokedFriendHopsAndLandsWhereItStood) {
  auto layout = MakeAsset<Layout>();
  layout->layers = {{.name = "sways", .at = {2, 1}, .move = Motion::Sway},
                    {.name = "bobs", .move = Motion::Bob, .amount = 0.1f}};
  auto object = SceneObject::Create("picture");
  // The object is off while the layout is put in, so the picture already has its layers when it is
  // switched on.
  object->SetActive(false);
  auto picture = object->Add<LivingPicture>();
  SetField(*picture, "m_Layout", layout);
  object->SetActive(true);
  // The ground is each layer's own y, 1 from its place and 0 by default. The tolerances leave room
  // for the bobbing of 0.1, which goes on during the hop.
  for (const auto& [name, ground] : {std::pair("sways", 1.0f), {"bobs", 0.0f}}) {
    Frames(1);
    picture->Poke(name);
    float highest = -1;
    for (int i = 0; i < 60; ++i) {
      Frames(1);
      highest = std::max(highest, picture->Find(name)->LocalPosition().y);
    }
    EXPECT_NEAR(highest, ground + 0.9f, 0.12f) << name;
    EXPECT_NEAR(picture->Find(name)->LocalPosition().y, ground, 0.11f) << name;
  }
}
