// The small helpers of a module's preview.
#include "app/menu/effects/EnableOnScreen.h"
#include "app/menu/effects/ImageScaler.h"
#include "app/menu/spare/TouchAreaButton.h"
#include "app/menu/view/MenuHighlightHelpers.h"
#include "app/menu/widget/MenuModuleWidgetFadeable.h"
#include "engine/animation/Animation.h"
#include "engine/render/Renderer.h"
#include "engine/ui/RectTransform.h"
#include "tests/engine/scene/SetField.h"
#include "tests/framework/play/TouchTest.h"

using namespace engine;
using namespace VornaletBundle;

namespace {

using PreviewTest = TouchTest;

TEST_F(PreviewTest, APartComesLateAndGoesWithThePreview) {
  auto preview = SceneObject::Create("preview"), part = SceneObject::Create("part", preview.Get());
  preview->SetActive(false);
  Ref<MenuViewHighlight> highlight = preview->Add<MenuViewHighlight>();
  auto activator = preview->Add<MenuHighlightDelayedActivator>();
  SetField(*activator, "m_AnotherObject", part);
  SetField(*activator, "m_MenuViewHighlight", highlight);
  // The second round shows that the delay starts afresh after the preview was shut down and
  // switched off.
  for (int showing = 0; showing < 2; ++showing) {
    preview->SetActive(true);
    // Brackets the delay: the part is still hidden after 55 frames and there after 65.
    Frames(55);
    EXPECT_FALSE(part->ActiveSelf());
    Frames(10);
    EXPECT_TRUE(part->ActiveSelf());
    highlight->Shutdown();
    EXPECT_FALSE(part->ActiveSelf());
    // Away again before the part has come.
    preview->SetActive(false);
    preview->SetActive(true);
    Frames(30);
    preview->SetActive(false);
    // Together with the 30 frames before, this is longer than the delay. A count that ran on while
    // the preview was off would show the part here.
    Frames(60);
    EXPECT_FALSE(part->ActiveSelf());
  }
}

TEST_F(PreviewTest, AFigureDoesOneThingAfterAnother) {
  auto figure = SceneObject::Create("figure");
  figure->SetActive(false);
  auto player = figure->Add<Animation>();
  // The player must not start a clip by itself, so that whatever plays was started by the helper.
  player->SetPlayAutomatically(false);
  auto helper = figure->Add<MenuHighlightAnimatorHelper>();
  std::vector<Ref<AnimationClip>> clips;
  for (const char* name : {"0", "1", "2"}) {
    clips.push_back(
        MakeAsset<AnimationClip>(name, std::vector<ClipTrack>(), std::vector<ClipEvent>(), ClipWrap::kOnce));
    clips.back()->AddTrack(". position.x 0:0 0.5:1");
  }
  SetField(*helper, "m_AnimationClips", clips);
  // Looks 15 frames into each stretch of 90 and notes which clip is playing, which gives six
  // samples for a run.
  auto played = [&] {
    std::string order;
    for (int second = 0; second < 6; ++second) {
      Frames(15);
      for (const auto& clip : clips)
        if (player->IsPlaying(clip->Name())) order += clip->Name();
      Frames(75);
    }
    return order;
  };
  figure->SetActive(true);
  EXPECT_EQ(played(), "") << "it doesn't loop";
  figure->SetActive(false);
  SetField(*helper, "m_Mode", ClipWrap::kLoop);
  figure->SetActive(true);
  // The round begins with clip 1 and comes to clip 0 last; six samples cover it twice.
  EXPECT_EQ(played(), "120120");
}

TEST_F(PreviewTest, APictureCoversItsRectangle) {
  auto image = RectTransform::Create("picture", nullptr)->Owner().Add<Image>();
  image->GetRectTransform().SetSizeDelta({200, 100});
  auto scaler = image->Owner().Add<ImageScaler>();
  // There is no sprite yet, and the call has to cope with that.
  scaler->UpdateImageScale();
  // The rectangle is 2:1. A picture of 400 x 100 is 4:1, so its width is doubled; one of 100 x 100
  // is 1:1, so its height is doubled. 20 x 10 has the right shape and stays as it is, however
  // small.
  for (auto [width, height, scale] :
       {std::tuple(400, 100, Vector3(2, 1, 1)), {100, 100, {1, 2, 1}}, {20, 10, {1, 1, 1}}}) {
    image->SetSprite(MakeAsset<Sprite>(MakeAsset<Texture>(width, height)));
    scaler->UpdateImageScale();
    EXPECT_EQ(image->Owner().LocalScale(), scale) << width << " x " << height;
  }
}

TEST_F(PreviewTest, SomethingIsShownOnlyWhenAllOfItFits) {
  auto target = SceneObject::Create("target");
  auto enabler = SceneObject::Create("enabler")->Add<EnableOnScreen>();
  SetField(*enabler, "m_Target", target);
  // The limits lie between 799 and 799.9 on the right and between -5 and 1 on the left. The last
  // case follows two hidden ones, so it also shows that the target comes back.
  for (auto [x, isShown] :
       {std::pair(400.0f, true), {799.0f, true}, {799.9f, false}, {-5.0f, false}, {1.0f, true}}) {
    target->SetPosition({x, 300});
    enabler->UpdateTarget();
    EXPECT_EQ(target->ActiveSelf(), isShown) << x;
  }
}

TEST_F(PreviewTest, DiscsFadeOnMaterialsOfTheirOwn) {
  auto shared = MakeAsset<Material>("Flat");
  Ref<MeshRenderer> disc = SceneObject::Create("disc")->Add<MeshRenderer>(),
                    other = SceneObject::Create("other")->Add<MeshRenderer>();
  disc->SetSharedMaterial(shared);
  other->SetSharedMaterial(shared);
  auto fadeable = SceneObject::Create("widget")->Add<MenuModuleWidgetFadeable>();
  SetField(*fadeable, "m_Background", disc);
  // Both discs begin with the same material. Fading has to give this one its own, or the other
  // would turn pale with it.
  fadeable->SetAlpha(0.25f);
  EXPECT_EQ(disc->SharedMaterial()->MainColor().a, 0.25f);
  EXPECT_EQ(other->SharedMaterial()->MainColor().a, 1);
}

TEST_F(PreviewTest, AButtonThatWasHiddenInMidTouchCanBePressedAgain) {
  auto area = Area({100, 100, 100, 100});
  auto button = area->Owner().Add<TouchAreaButton>();
  int pressed = 0;
  button->ButtonPressed.Add([&] { ++pressed; });
  Press({150, 150});
  area->Owner().SetActive(false);
  // The area is off and doesn't hear this lift. A button that went on waiting for it would ignore
  // the next press.
  Lift({150, 150});
  EXPECT_EQ(pressed, 0);
  area->Owner().SetActive(true);
  Press({150, 150});
  Lift({150, 150});
  EXPECT_EQ(pressed, 1);
  Press({150, 150});
  // The press began inside the area, but 450 is outside it, and the place of the lift decides.
  Lift({450, 150});
  EXPECT_EQ(pressed, 1) << "lifted beside it";
}

}  // namespace
