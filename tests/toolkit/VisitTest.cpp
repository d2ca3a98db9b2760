/*
 * Checks what lasts for a visit and what has to end with it, along with the screen helpers used
 * meanwhile. Values, objects and clean-up calls are registered with Visit, and Visit::End()
 * resets, destroys or runs them. The back key and the event bus are shared by whoever registers,
 * so their tests follow who holds them and what is left when the last one goes.
 */
#include "engine/input/Input.h"
#include "engine/render/Display.h"
#include "framework/app/ways/BackButtonController.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/events/EventBus.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/screen/GuiNotchPositioner.h"
#include "toolkit/visit/BackKey.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using namespace Toolkit;

namespace {

class VisitTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    InputEvents::Reset();
  }
  void TearDown() override {
    // Visit's state is static and would reach into the next test, so it is ended here even when a
    // test has failed.
    Visit::End();
    WorldTest::TearDown();
  }
};

int cleanUps = 0;
void CleanUp() { ++cleanUps; }

TEST_F(VisitTest, WhatBelongsToAVisitEndsWithIt) {
  static PerVisit<std::string> patient{"cat"};
  patient = "dog";
  Ref<SceneObject> doctor = SceneObject::Create("doctor"), other = SceneObject::Create("other");
  Visit::Keep(*doctor);
  Visit::AtEnd(&CleanUp);
  // The same function registered twice runs once, and the second End below finds nothing left to
  // run: the count stays at 1.
  Visit::AtEnd(&CleanUp);
  Visit::End();
  EXPECT_EQ(std::string(patient), "cat");
  EXPECT_FALSE(doctor);
  EXPECT_TRUE(other);
  Visit::End();
  EXPECT_EQ(cleanUps, 1);
}

TEST_F(VisitTest, TheLastWhoWantsTheBackKeyHasIt) {
  using VornaletApp::BackButtonController;
  std::string pressed;
  auto add = [&](const char* name) {
    Ref<BackKey> key = SceneObject::Create(name)->Add<BackKey>();
    key->onBack.Add([&pressed, key, name] {
      pressed += name;
      // Switching itself off hands the back key to the one that asked before. So the first press
      // reaches the drawer and the second the room.
      key->SetEnabled(false);
    });
    return key;
  };
  BackButtonController::Instance()->SetShouldEnable(true);
  Ref<BackKey> room = add("room "), drawer = add("drawer ");
  for (int press = 0; press < 2; ++press) {
    // As long as one BackKey wants the key the controller must stay off, even though it was told
    // to be on; it returns after the last has let go.
    EXPECT_FALSE(BackButtonController::Instance()->ShouldEnable());
    InputEvents::KeyDown(Key::kEscape);
    Frames(1);
    InputEvents::KeyUp(Key::kEscape);
    Frames(1);
  }
  EXPECT_EQ(pressed, "drawer room ");
  EXPECT_TRUE(BackButtonController::Instance()->ShouldEnable());
}

using Bus = EventBus<std::string>;

struct Curtain : Component {
  void Fall(float seconds) { fallen += seconds; }
  float fallen = 0;
};

TEST_F(VisitTest, TheBusForgetsANameWithItsLastListener) {
  Ref<Curtain> curtain = SceneObject::Create("curtain")->Add<Curtain>();
  Delegate<void(float)> fall(curtain.Get(), &Curtain::Fall);
  Bus::AddListener("dark", fall);
  // The first listener settles what a name carries, here one float. Another signature is refused
  // when it is added, but a broadcast that doesn't fit is only logged and reaches nobody.
  EXPECT_THROW(Bus::AddListener("dark", Action([] {})), std::logic_error);
  Bus::Broadcast("dark", 2.f);
  Bus::Broadcast("dark");
  EXPECT_EQ(Logged(), "Nobody hears \"dark\": its listeners expect something else.\n");
  EXPECT_EQ(curtain->fallen, 2);
  Destroy(curtain);
  bool heard = false;
  // With the curtain destroyed, nobody listens to "dark" any more, so the name is free for a
  // listener without arguments, which was refused above.
  Bus::AddListener("dark", Action([&] { heard = true; }));
  Bus::Broadcast("dark");
  EXPECT_TRUE(heard);
  Visit::End();
  EXPECT_FALSE(Bus::HasListeners("dark"));
}

TEST_F(VisitTest, AFadeCoversAndShowsAndTheNextSceneGoesOn) {
  Ref<FadeQuad> fade = SceneObject::Create("fade")->Add<FadeQuad>();
  EXPECT_EQ(fade->GetFadeValue(), 1) << "a scene begins covered";
  Frames(60);
  EXPECT_FALSE(fade->IsFading());
  EXPECT_EQ(fade->GetFadeValue(), 0);
  fade->FadeOutColor(Color(0, 0, 0));
  // Stops the fade in the middle, so the next one has a partial value to start from; starting at 0
  // or 1 would show as a jump.
  Frames(30);
  float half = fade->GetFadeValue();
  EXPECT_GT(half, 0.3f);
  EXPECT_LT(half, 0.8f);
  fade->FadeOutWhite();
  EXPECT_EQ(fade->GetFadeValue(), half) << "goes on from the colour on the screen";
  Frames(60);
  EXPECT_EQ(fade->GetCurrentColor(), Color::White());
  Destroy(&fade->Owner());
  Frames(2);
  EXPECT_FALSE(World::Find("Fade"));
}

TEST_F(VisitTest, ControlsKeepClearOfTheNotch) {
  Display::SetSize(1000, 500);
  Screen::SetInsets(100, 0, 50, 25);
  Ref<Camera> camera = SceneObject::Create("camera")->Add<Camera>();
  // Ten units for 500 pixels make 50 pixels a unit: the inset of 100 on the left moves controls by
  // 2, and the 50 on the right by -1.
  camera->orthographicSize = 5;
  Ref<GuiNotchPositioner> notch = camera->Owner().Add<GuiNotchPositioner>();
  notch->guiCamera = camera;
  notch->debug = true;
  // This has to come before the other offsets are asked for: the same call gives 0 once something
  // has been measured.
  EXPECT_EQ(notch->GetOffsetBottom(), -1);
  EXPECT_NEAR(notch->GetOffsetLeft(), 2, 1e-4f);
  EXPECT_NEAR(notch->GetOffsetRight(), -1, 1e-4f);
  EXPECT_EQ(notch->GetOffsetBottom(), 0) << "trying out ends with the first measure";
  EXPECT_NEAR(notch->GetYoffset({0, 4, 0}), -0.5f, 1e-4f);
  EXPECT_EQ(notch->GetNotchOffsetInPixels(), 100);
  Screen::SetInsets(0, 0, 0, 0);
  EXPECT_EQ(notch->GetOffsetLeft(), 0);
  Screen::Reset();
}

}  // namespace
