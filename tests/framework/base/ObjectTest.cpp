// What the small components and helpers do to objects.
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "framework/base/objects/SceneExtensions.h"
#include "framework/base/spare/DepthGroup.h"
#include "framework/base/spare/Gradient.h"
#include "framework/base/spare/ShakeDetector.h"
#include "framework/base/spare/SkyGradient.h"
#include "framework/base/values/MathUtil.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using MirelUtils::MathUtil;

namespace {

using ObjectTest = WorldTest;

TEST_F(ObjectTest, MembersOfADepthGroupStackUp) {
  using namespace MirelUtils;
  auto makeGroup = [](bool container, bool compact) {
    Ref<DepthGroup> group = SceneObject::Create("Group")->Add<DepthGroup>();
    group->IsElementContainer = container;
    group->CompactOnRemove = compact;
    group->Spacing = 1;
    return group;
  };
  Ref<DepthGroup> loose = makeGroup(false, false), tight = makeGroup(true, true);
  std::vector<Ref<DepthGroupElement>> cards;
  for (const char* name : {"a", "b", "c", "d"})
    cards.push_back(SceneObject::Create(name)->Add<DepthGroupElement>());
  // Lists the depth of each card in the order of the cards, whichever group they are in, cut down
  // to whole numbers.
  auto depths = [&] {
    std::string text;
    for (auto& card : cards) text += std::to_string(static_cast<int>(card->Owner().Position().z)) + " ";
    return text;
  };
  // Both groups write to one text, so it also shows in which order a card leaves one group and
  // enters the other.
  std::string events;
  for (auto& group : {loose, tight}) {
    group->OnAddElement.Add(
        [&](DepthGroup*, IDepthGroupElement* e) { events += "+" + e->Transform().Name(); });
    group->OnRemoveElement.Add(
        [&](DepthGroup*, IDepthGroupElement* e) { events += "-" + e->Transform().Name(); });
  }
  for (int i = 0; i < 3; ++i) loose->AddElement(cards[i]);
  loose->RemoveElement(cards[1]);
  // Removing a card that has already left does nothing: the events hold a single "-b".
  loose->RemoveElement(cards[1]);
  loose->AddElement(cards[3]);
  // The loose group leaves the gap: b keeps -1 after its removal, and d goes behind c to -3
  // instead of filling the place.
  EXPECT_EQ(depths(), "0 -1 -2 -3 ");
  // Adding a card to a second group first takes it out of its old one, which gives "-a+a". Since b
  // was free already, it gives just "+b".
  for (auto& card : cards) tight->AddElement(card);
  EXPECT_EQ(events, "+a+b+c-b+d-a+a+b-c+c-d+d");
  EXPECT_EQ(cards[0]->Owner().Parent(), &tight->Owner());
  tight->RemoveElement(cards[1]);
  EXPECT_EQ(cards[1]->Owner().Parent(), nullptr);
  // The tight group closes the gap: c and d move from -2 and -3 to -1 and -2, while b, no longer a
  // member, keeps its -1.
  EXPECT_EQ(depths(), "0 -1 -1 -2 ");
  // Destroying a card takes it out of its group as well. With a at 0 and c at -1 left, Front is
  // one spacing further, at -2.
  DestroyNow(&cards[3]->Owner());
  EXPECT_EQ(tight->Front(), -2);
}

TEST_F(ObjectTest, AGradientRunsFromCornerToCorner) {
  using MirelUtils::Gradient;
  auto renderer = SceneObject::Create("Back")->Add<MeshRenderer>();
  auto gradient = renderer->Owner().Add<Gradient>();
  Color32 red{255, 0, 0}, blue{0, 0, 255};
  gradient->From = red;
  gradient->To = blue;
  Frames(1);
  Ref<Mesh> mesh = renderer->SharedMesh();
  // One colour for each of the four vertices: by default the first two take From and the last two
  // To. Horizontally, the first and the last take From.
  EXPECT_EQ(mesh->colors, (std::vector<Color32>{red, red, blue, blue}));
  gradient->Orientation = Gradient::GradientOrientation::Horizontal;
  Frames(1);
  // A new orientation recolours the mesh that is there, so a reference taken earlier stays good.
  EXPECT_EQ(renderer->SharedMesh(), mesh);
  EXPECT_EQ(mesh->colors, (std::vector<Color32>{red, blue, blue, red}));
}

TEST_F(ObjectTest, ASkyGivesItsRendererAColumnForEachGradient) {
  auto renderer = SceneObject::Create("Sky")->Add<MeshRenderer>();
  auto sky = renderer->Owner().Add<MirelUtils::SkyGradient>();
  // Each text is one gradient, its colours parted by spaces. Two texts give a texture two pixels
  // wide, and column 1 runs from red in row 0 to blue in row 127.
  for (const char* colors : {"#000 #fff", "#f00 #00f"}) sky->GradientColors().emplace_back(colors);
  Frames(1);
  Ref<Texture> ramp = renderer->GetPropertyBlock().GetTexture(PropertyOf("_MainTex"));
  ASSERT_TRUE(ramp);
  EXPECT_EQ(ramp->Width(), 2);
  EXPECT_EQ(ramp->Pixel(1, 0), Color32(255, 0, 0));
  EXPECT_EQ(ramp->Pixel(1, 127), Color32(0, 0, 255));
  // Progress is limited to 1, so 1.5 reaches the property block as 1.
  sky->SetProgress(1.5f);
  EXPECT_EQ(renderer->GetPropertyBlock().GetFloat(PropertyOf("_Progress")), 1);
}

TEST_F(ObjectTest, AShakeIsFeltAndRestIsNot) {
  // The input state is shared by the whole program, so it is reset before the test and again after
  // it.
  InputEvents::Reset();
  auto detector = SceneObject::Create("Phone")->Add<MirelUtils::ShakeDetector>();
  int shakes = 0;
  detector->ShakeDetected.Add([&](MirelUtils::ShakeDetector*) { ++shakes; });
  Frames(60);
  EXPECT_EQ(shakes, 0);
  // This reading is sent once and none follows, so the shakes end because the slow copy draws near
  // to it, not because the phone comes to rest.
  InputEvents::Motion({3, -1, 0});
  Frames(60);
  // The slow copy comes within 2.24 g after 17 steps.
  EXPECT_NEAR(shakes, 17, 2);
  InputEvents::Reset();
}

struct Lamp : Component {};

TEST_F(ObjectTest, BreadthFirstAChildWinsOverAGrandchild) {
  // The order of creation matters: "first" comes before "near", so a depth-first search meets the
  // lamp of "deep" first, and a breadth-first one that of "near".
  auto root = SceneObject::Create("root"), first = SceneObject::Create("first", root.Get());
  auto deep = SceneObject::Create("deep", first.Get())->Add<Lamp>();
  auto near = SceneObject::Create("near", root.Get())->Add<Lamp>();
  auto self = root->Add<MirelUtils::DepthGroupElement>();
  using Find = MirelUtils::ComponentExtensions;
  EXPECT_EQ(Find::GetComponentInChildren<Lamp>(*self, false), deep);
  EXPECT_EQ(Find::GetComponentInChildren<Lamp>(*self, false, true), near);
  // An inactive object is passed over unless the second argument asks for it, so the breadth-first
  // search now goes on to the grandchild.
  near->Owner().SetActive(false);
  EXPECT_EQ(Find::GetComponentInChildren<Lamp>(*self, false, true), deep);
  EXPECT_EQ(Find::GetComponentInChildren<Lamp>(*self, true, true), near);
}

TEST(MathUtilTest, AnglesWrap) {
  struct Case {
    float degrees, wrapped, positive;
  };
  // WrappedAngle gives values above -180 and up to 180, so -180 becomes 180, and -190 becomes 170.
  // PositiveAngle gives values above 0 and up to 360, so 0 becomes 360.
  for (Case c : {Case{180, 180, 180},
                 {-180, 180, 180},
                 {540, 180, 180},
                 {-190, 170, 170},
                 {0, 0, 360},
                 {720, 0, 360},
                 {-90, -90, 270}}) {
    EXPECT_EQ(MathUtil::WrappedAngle(c.degrees), c.wrapped) << c.degrees;
    EXPECT_EQ(MathUtil::PositiveAngle(c.degrees), c.positive) << c.degrees;
  }
  // EXPECT_EQ can't tell -0 from 0, so the sign is checked by itself.
  EXPECT_FALSE(std::signbit(MathUtil::WrappedAngle(-360)));
  EXPECT_FLOAT_EQ(MathUtil::WrappedPeriodic(0.75f, -1), -0.25f);
  EXPECT_FLOAT_EQ(MathUtil::WrappedPeriodic(1.2f, 1, 1), 1.2f);
  // Turning from up to right is clockwise, which counts as negative. Opposite directions give 0
  // and not 180, so a caller can't tell them from equal ones.
  EXPECT_FLOAT_EQ(MathUtil::SignedAngle({0, 1}, {1, 0}), -90);
  EXPECT_EQ(MathUtil::SignedAngle({0, 1}, {0, -1}), 0);
}

TEST(MathUtilTest, CoordinatesComeBack) {
  Vector3 point(1, -2, 3);
  EXPECT_EQ(MathUtil::SphericalToCartesian(MathUtil::CartesianToSpherical(point)), point);
  EXPECT_EQ(MathUtil::PolarToCartesian(MathUtil::CartesianToPolar(point.XY())), point.XY());
  // 2 and 5 lie one deviation of 3 apart, so the density is the standard one at 1, divided by 3.
  EXPECT_FLOAT_EQ(MathUtil::Gaussian(2, 3, 5), MathUtil::Gaussian01(1) / 3);
}

}  // namespace
