/*
 * Runs one photo from tap to dismissal. OnClick starts the TakePhoto routine, which flashes the
 * fade plane, captures the island, stamps and saves the picture, then slides its frame in and
 * waits. ClosePhoto merely sets closes_, the flag that the routine polls once a frame before it
 * slides the frame out and tidies up. busy_ stays true for that whole span, so further taps start
 * nothing.
 */
#include "modules/Gizmoro/gui/PhotoButton.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/ui/RawImage.h"
#include "framework/mirelphoto/CameraRoll.h"
#include "modules/Gizmoro/effects/BlockExplosion.h"
#include "modules/Gizmoro/gui/MainSceneMenu2.h"
#include "modules/Gizmoro/gui/Screenshot.h"
#include "modules/Gizmoro/map/Sounds.h"

using namespace engine;

namespace Gizmoro {

void PhotoButton::Fields(FieldVisitor& f) {
  f("menu", menu), f("frame", frame), f("photoPlane", photoPlane), f("fadePlane", fadePlane), f("logo", logo);
  f.Operation("OnClick", this, &PhotoButton::OnClick);
  f.Operation("ClosePhoto", this, &PhotoButton::ClosePhoto);
}

void PhotoButton::OnClick() {
  if (!busy_ && menu->CanTakePhoto() && !BlockExplosion::JustNow(2.5f)) menu->StartRoutine(TakePhoto());
}

void PhotoButton::StampLogo(Texture& photo) const {
  constexpr int kMargin = 20;
  if (!logo) return;
  for (int y = 0; y < logo->Height(); ++y)
    for (int x = 0; x < logo->Width(); ++x) {
      // Counted back from the right edge: a logo 200 wide in a photo of 1024 starts at 1024 - 200
      // - 20 = 804.
      int px = photo.Width() - logo->Width() - kMargin + x, py = kMargin + y;
      Color stamp = logo->Pixel(x, y), under = photo.Pixel(px, py);
      photo.SetPixel(px, py, Lerp(under, stamp.WithAlpha(1), stamp.a));
    }
  photo.Apply();
}

// Eases out over 0.35 seconds: at half the time 1 - 0.5 * 0.5 = 0.75 of the way is done, so a
// slide from 900 to 0 stands at 225. The clamp makes the last step land exactly on the target.
Routine PhotoButton::Slide(float from, float to) {
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / 0.35f);
    frame->SetLocalPosition({0, LerpUnclamped(from, to, 1 - (1 - t) * (1 - t)), 0});
  }
}

// Runs on the menu, since the button goes with the others.
Routine PhotoButton::TakePhoto() {
  busy_ = true, closes_ = false;
  menu->DidTakeScreenShot();
  fadePlane->Owner().SetActive(true);
  fadePlane->SetColor(Color::White());
  Sounds::Play("photo");
  co_await Seconds(0.4f);
  co_await EndOfFrame();
  Ref<Texture> photo = TakeScreenshot(1024);
  StampLogo(*photo);
  MirelPhoto::CameraRoll::Save(photo);
  photoPlane->SetTexture(photo);
  frame->SetActive(true);
  fadePlane->FadeColor(Color(0.05f, 0.03f, 0.1f, 0.55f), 0.5f);
  co_await Slide(900, 0);
  // Cleared again, so that a tap during the slide does not send the photo away as soon as it
  // arrives.
  closes_ = false;
  while (!closes_) co_await NextFrame();
  fadePlane->FadeAlpha(0, 0.35f);
  co_await Slide(0, 900);
  frame->SetActive(false);
  photoPlane->SetTexture(nullptr);
  fadePlane->Owner().SetActive(false);
  fadePlane->SetRendererColor(Color::White());
  menu->DidCloseScreenShot();
  busy_ = false;
}

}  // namespace Gizmoro
