// Layers stack their objects in front of each other. One slot is an eighth.
#include "framework/base/scenes/Layer.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using MirelCore::Layer;

namespace {

struct LayerTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    root = New("root");
    a = New("a", root);
    a1 = New("a1", a);
    b = New("b", root);
  }
  void TearDown() override {
    // The switch is static and would otherwise reach the next test.
    Layer::IsLayerRegistrationDisabled = false;
    WorldTest::TearDown();
  }
  static Ref<Layer> New(const std::string& name, const Ref<Layer>& parent = nullptr) {
    return SceneObject::Create(name, parent ? &parent->Owner() : nullptr)->Add<Layer>();
  }
  // Everything below the root, the nearest last, with its rank.
  std::string Order() {
    // A name is followed by its rank, so "a12" is the layer a1 at rank 2. Layers that wrongly
    // share a rank would show up as names run together.
    std::map<int, std::string> ranks;
    for (const Ref<Layer>& layer : root->GetAllBelow<Layer>()) ranks[layer->Rank()] += layer->OwnerName();
    std::string order;
    for (const auto& [rank, names] : ranks) order += names + std::to_string(rank) + " ";
    return order;
  }
  Ref<Layer> root, a, a1, b;
};

TEST_F(LayerTest, StackInTheOrderOfTheirObjects) {
  EXPECT_EQ(Order(), "root0 a1 a12 b3 ");
  // Rank 3 times an eighth, and negative because nearer objects have a smaller z.
  EXPECT_EQ(b->Owner().Position().z, -0.375f);
  Ref<Layer> c = New("c");
  int told = 0;
  a1->OnDepthDidChange.Add([&](Layer*) { ++told; });
  root->Insert(0, *c);
  EXPECT_EQ(Order(), "root0 c1 a2 a13 b4 ");
  EXPECT_EQ(told, 1);
  // The complement ~2 is -3, and it puts c at index 2, behind a and b.
  root->Insert(~2, *c);
  EXPECT_EQ(Order(), "root0 a1 a12 b3 c4 ");
  EXPECT_EQ(c->Owner().SiblingIndex(), 2);
  // A sleeping layer takes those below it out of the order and the rest close up; awake again, it
  // returns to its old place.
  a->Owner().SetActive(false);
  EXPECT_EQ(Order(), "root0 b1 c2 ");
  a->Owner().SetActive(true);
  EXPECT_EQ(Order(), "root0 a1 a12 b3 c4 ");
  // Adding a to b takes it away from the root together with a1, so removing b below removes all
  // three.
  b->Add(*a);
  EXPECT_EQ(Order(), "root0 b1 a2 a13 c4 ");
  root->Remove(*b);
  EXPECT_EQ(Order(), "root0 c1 ");
  EXPECT_EQ(b->Owner().Parent(), nullptr);
}

TEST_F(LayerTest, OneThatWasAsleepGoesWhereItWasPut) {
  auto asleep = SceneObject::Create("asleep");
  asleep->SetActive(false);
  // Its object has been inactive from the start, so the layer first becomes active through the
  // Insert.
  Ref<Layer> c = SceneObject::Create("c", asleep.Get())->Add<Layer>();
  root->Insert(0, *c);
  EXPECT_EQ(Order(), "root0 c1 a2 a13 b4 ");
  EXPECT_EQ(root->GetChildAt(0), c.Get());
}

TEST_F(LayerTest, ATreeThatWasLeftAsItIsCanBePutRight) {
  Layer::IsLayerRegistrationDisabled = true;
  DestroyNow(&a->Owner());
  Ref<Layer> c = New("c", root);
  // The one child is b: a is gone, and c was not registered while the switch was on.
  EXPECT_EQ(root->ChildCount(), 1) << "nobody keeps what is gone";
  SceneObject::Create("plain", &root->Owner())->SetLocalPosition({1, 2, 3});
  Layer::IsLayerRegistrationDisabled = false;
  Layer::RefreshTree(*root);
  EXPECT_EQ(Order(), "root0 b1 c2 ");
  // An object without a layer keeps its x and y, but its depth is set to 0.
  EXPECT_EQ(root->Owner().FindChild("plain")->LocalPosition(), Vector3(1, 2, 0));
}

}  // namespace
