// Close-ups, and the way back from them.
#include "engine/audio/AudioSource.h"
#include "modules/Hushwick/cameras/ZoomOnGaspoCamera.h"
#include "tests/modules/Hushwick/RoomTest.h"

using namespace engine;
using namespace Hushwick;

TEST_F(RoomTest, ACloseUpEndsAsItBegan) {
  // The close-up has to find its victim in the room; this one stands at x 1, so a camera that has
  // moved past 0.3 is on its way there.
  Ref<CBArea> victim = Area({1, 0, 0}, {1, 1});
  victim->areaName = "ScareArea";
  victim->Owner().SetTag("Victim");
  Ref<SceneObject> light = SceneObject::Create("light");
  light->SetTag("Camera");
  // A second camera with a size of its own, which has to be 2 again at the end as well.
  light->Add<Camera>()->orthographicSize = 2;
  Ref<SceneObject> player = SceneObject::Create("music");
  player->SetTag("MusicPlayer");
  auto music = player->Add<AudioSource>();
  music->SetVolume(0.8f);
  SceneObject::Create("ghost")->Add<ZoomOnGaspoCamera>();
  Frames(2);
  Quaternion upright = camera->Owner().Rotation();
  int resets = 0;
  Bus::AddListener("ZoomReset", Delegate<void()>([&] { ++resets; }));

  // Twice: the second begins while the first one still shakes.
  for (const char* scare : {"boy_ScaredLarge_1", "woman_ScaredLarge_1"}) {
    Bus::Broadcast("PlayingScaredLarge", std::string(scare));
    Frames(110);
    EXPECT_LT(camera->orthographicSize, 1) << scare;
    EXPECT_GT(camera->Owner().Position().x, 0.3f) << scare;
    EXPECT_TRUE(VirtualTouch::inputBusy);
    EXPECT_EQ(music->Volume(), 0);
  }
  Bus::Broadcast("StartRunningOut");
  Frames(60);
  // Two close-ups have begun, but there is one way back and so one reset.
  EXPECT_EQ(resets, 1);
  EXPECT_FALSE(VirtualTouch::inputBusy);
  // The second close-up began with the camera already near and the music at 0. What comes back
  // must be the state before the first one, so that state must not be overwritten by the second.
  EXPECT_FLOAT_EQ(camera->orthographicSize, 2);
  EXPECT_FLOAT_EQ(light->Get<Camera>()->orthographicSize, 2);
  EXPECT_EQ(camera->Owner().Position(), Vector3(0, 0, -3));
  EXPECT_EQ(camera->Owner().Rotation(), upright);
  EXPECT_NEAR(music->Volume(), 0.8f, 0.01f);
}
