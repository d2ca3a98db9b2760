// Things that move by themselves in the lab.
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Periodo/effects/Animators.h"
#include "modules/Periodo/effects/ShadowVolume.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;

namespace {

struct PropsTest : WorldTest {};

TEST_F(PropsTest, ADisplayShowsItsFrontOnlyInItsTime) {
  Ref<SceneObject> display = SceneObject::Create("Display");
  // The component only moves on with the frames, so the calls below add up: frames 30, 90 and 150
  // are half a second, 1.5 and 2.5 seconds at 60 frames a second, each in the middle of its phase,
  // where a frame more or less changes nothing.
  display->Add<Periodo::DisplayIntervalAnimator>();  // a second each: before, shown, after
  auto isShown = [&] { return display->Forward().z > 0; };
  Frames(30);
  EXPECT_FALSE(isShown());
  Frames(60);
  EXPECT_TRUE(isShown());
  Frames(60);
  EXPECT_FALSE(isShown());
  // Frame 270 is 4.5 seconds in. After a round of three seconds that is 1.5 again, so the display
  // has to begin anew by itself.
  Frames(120);
  EXPECT_TRUE(isShown());
}

TEST_F(PropsTest, ACubeOfSixSidesIsWeldedToEightCorners) {
  Ref<Mesh> cube = MakeAsset<Mesh>();
  for (float side : {-1.0f, 1.0f})
    for (int axis = 0; axis < 3; ++axis)
      for (Vector2 corner : {Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1)}) {
        const float at[] = {corner.x, corner.y, side};
        // Turning the three numbers in a circle carries one square to every axis: at axis 0 the
        // side is z, at 1 it is y, at 2 it is x. Each corner of the cube is thus stored three
        // times, 24 positions in all.
        cube->positions.push_back({at[axis], at[(axis + 1) % 3], at[(axis + 2) % 3]});
      }
  for (uint32_t first = 0; first < 24; first += 4)
    for (uint32_t corner : {0, 1, 2, 0, 2, 3}) cube->triangles[0].push_back(first + corner);
  Ref<SceneObject> object = SceneObject::Create("Cube");
  Ref<MeshRenderer> renderer = object->Add<MeshRenderer>();
  renderer->SetSharedMesh(cube);
  object->Add<Periodo::ShadowVolume>();
  Frames(2);
  const Ref<Mesh> welded = renderer->SharedMesh();
  ASSERT_EQ(welded->VertexCount(), 8);
  EXPECT_EQ(welded->triangles[0].size(), 36u);
  // Welding renumbers the corners, so places are compared, not indices. The triangles must keep
  // their order for this.
  for (size_t i = 0; i < welded->triangles[0].size(); ++i)
    EXPECT_EQ(welded->positions[welded->triangles[0][i]], cube->positions[cube->triangles[0][i]]);
}

}  // namespace
