// Clips on canvases: what they write is drawn and laid out in the same frame.
#include "engine/animation/Animation.h"
#include "engine/core/Type.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

// Plays one clip on a panel and its picture and checks the position, size and vertex colours that
// come out. The canvas is drawn once before the clip starts, so its writes have to renew both
// layout and mesh.
class CanvasClipTest : public UiTest {};

TEST_F(CanvasClipTest, MovesRectanglesAndColoursPictures) {
  Types::AddFolders();
  auto panel = Box("panel", &canvas->Owner(), {100, 100, 200, 100});
  auto picture = NewImage("picture", {0, 0, 50, 50}, {1, 1, 1, 1}, &panel->Owner());
  auto clip = MakeAsset<AnimationClip>("Open", std::vector<ClipTrack>());
  clip->AddTrack(". RectTransform.anchoredPosition.x linear 0:200 1:300");
  clip->AddTrack(". sizeDelta 300");
  clip->AddTrack("picture color linear 0:1 1:0 | 0 | 0");
  Frames(1);
  auto animation = panel->Owner().Add<Animation>();
  animation->SetClip(clip);
  animation->Play();
  Frames(30);
  // Thirty frames are half a second, where x is 250 of 200 to 300. The single curve for sizeDelta
  // fills both axes.
  EXPECT_NEAR(panel->Owner().LocalPosition().x, -400 + 250, 1e-2f);
  EXPECT_EQ(panel->GetRect().Size(), Vector2(300, 300));
  ASSERT_FALSE(picture->GetMesh().vertices.empty());
  EXPECT_EQ(Color32(picture->GetMesh().vertices[0].color), Color32(128, 0, 0));
}

}  // namespace
