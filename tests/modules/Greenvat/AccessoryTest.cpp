// What grows on plants, and where they look.
#include <gtest/gtest.h>

#include "engine/scene/World.h"
#include "modules/Greenvat/accessories/CharacterAttachmentPoints.h"
#include "modules/Greenvat/character/CharacterLookAt.h"
#include "modules/Greenvat/plants/PlantHub.h"

using namespace engine;
using namespace Greenvat;

TEST(AttachmentPoint, TakesOneThingOfItsKind) {
  const Ref<SceneObject> place = SceneObject::Create("blob_jnt_attach");
  AttachmentPoint point(place, AttachmentPointType::Blob, false);
  AccessoryBlueprint blob, branch;
  blob.attachmentPointType = AttachmentPointType::Blob;
  branch.attachmentPointType = AttachmentPointType::Branch;
  // The kind decides first: a branch is refused even while the place is free.
  EXPECT_FALSE(point.InterestedIn(branch));
  EXPECT_TRUE(point.InterestedIn(blob));
  const Ref<SceneObject> flower = SceneObject::Create("Flower");
  EXPECT_EQ(point.AttachPickedAccessory(flower).Get(), nullptr);
  EXPECT_FALSE(point.InterestedIn(blob)) << "a child has hung a flower there";
  // Attaching nothing takes the flower off and hands it back. What was there before is returned in
  // either case, so the first call gave null.
  EXPECT_EQ(point.AttachPickedAccessory(nullptr).Get(), flower.Get());
  DestroyNow(&*place);
  DestroyNow(&*flower);
}

TEST(AttachmentPoints, KeepTheHighestJointThatIsNoFaceForOneFlower) {
  const Ref<SceneObject> body = SceneObject::Create("Body");
  Ref<SceneObject> top;
  // The eye joint is the highest, at 3, but belongs to the face. So the flower has to go to the
  // blob joint at 2 and not to the head at 1.
  for (const auto& [name, height] :
       {std::pair{"head_jnt_anim", 1.0f}, {"blob_jnt_attach", 2.0f}, {"eye_jnt_attach", 3.0f}}) {
    const Ref<SceneObject> joint = SceneObject::Create(name, &*body);
    joint->SetLocalPosition({0, height, 0});
    if (height == 2) top = joint;
  }
  const Ref<PlantHub> hub = MakeAsset<PlantHub>();
  PlantBlueprint species;
  CharacterAttachmentPoints points;
  points.Setup(*body, *hub, species);
  // The joint kept for a picked flower must not be offered for things that grow by themselves, and
  // this species names none.
  EXPECT_EQ(points.GetRandomAvailableAttachmentPointForType(AttachmentPointType::Blob), nullptr)
      << "nothing else grows there";
  const Ref<SceneObject> first = SceneObject::Create("First"), second = SceneObject::Create("Second");
  Ref<SceneObject> before;
  EXPECT_EQ(points.AttachPickedAccessory(first, before).transform.Get(), top.Get());
  EXPECT_FALSE(before);
  // The place holds one flower, so the second pushes out the first, which comes back through the
  // last argument for the caller to deal with.
  points.AttachPickedAccessory(second, before);
  EXPECT_EQ(before.Get(), first.Get());
  for (const Ref<SceneObject>& made : {body, first, second}) DestroyNow(&*made);
}

TEST(JiggleBone, LagsBehindWithinItsLimitsAndComesBack) {
  const Ref<SceneObject> plant = SceneObject::Create("Plant"), leaf = SceneObject::Create("leaf", &*plant);
  JiggleBone bone(leaf);
  bone.clampAngle = 20;
  // The plant jumps 30 units in one go, which would swing the leaf far out. The limit of 20
  // degrees must hold, with half a degree to spare for rounding, and after 400 ticks, nearly seven
  // seconds, the leaf must be at rest.
  plant->SetPosition({30, 0, 0});
  float most = 0;
  for (int i = 0; i < 400; ++i) {
    bone.Tick(1 / 60.0f);
    most = std::max(most, Angle({}, leaf->Rotation()));
  }
  EXPECT_GT(most, 10);
  EXPECT_LT(most, 20.5f);
  EXPECT_LT(Angle({}, leaf->Rotation()), 1);
  DestroyNow(&*plant);
}

TEST(LookAt, GoesOnForAWhileUnlessItsTimeIsUp) {
  CharacterLookAt look;
  auto wait = [&](float seconds) {
    for (float t = 0; t < seconds; t += 0.02f) look.Tick(0.02f);
  };
  look.LookAtPosition({3, 0, 0}, 0.8f);
  // No time was given, so even after five seconds the look goes on at full weight.
  wait(5);
  EXPECT_FLOAT_EQ(look.Weight(), 0.8f);
  // Stop takes the target away at once but lets the weight last: still 0.8 after 0.8 seconds, zero
  // after 1.8.
  look.Stop(1);
  wait(0.8f);
  EXPECT_FLOAT_EQ(look.Weight(), 0.8f) << "it still looks at the last place";
  EXPECT_FALSE(look.GetLookAtPosition());
  wait(1);
  EXPECT_EQ(look.Weight(), 0);
  // The third number is a time limit. When it runs out there is no such lingering: 0.9 seconds
  // later state and weight are both back to nothing.
  look.LookAtPosition({3, 0, 0}, 1, 0.5f);
  wait(0.9f);
  EXPECT_EQ(look.GetState(), CharacterLookAt::State::None);
  EXPECT_EQ(look.Weight(), 0);
}
