/*
 * Takes a photo as one long routine: the veil turns white, the picture is captured, stamped, shown
 * and saved, and the frame slides in and waits for ClosePhoto. Flash and the slower way differ in
 * their timing but share Capture, Slide and FadeTo. The busy flag keeps a second photo out until
 * the first is put away, and the events tell others when to hide and come back.
 */
#include "toolkit/pictures/PhotoFrame.h"

#include <chrono>
#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/ui/RawImage.h"
#include "framework/pictures/photos/CameraRoll.h"
#include "framework/play/sounds/AudioManager.h"
#include "toolkit/pictures/Screenshot.h"

using namespace engine;

namespace Pictures {

void PhotoFrame::Fields(FieldVisitor& f) {
  f("frame", frame), f("photoPlane", photoPlane), f("fadePlane", fadePlane), f("logo", logo),
      f("sound", sound);
  f("screenShotCamera", screenShotCamera), f("fadeSpeed", fadeSpeed), f("logoMargin", logoMargin);
  f("flashes", flashes);
  f.Operation("ClosePhoto", this, &PhotoFrame::ClosePhoto);
}

void PhotoFrame::Take() {
  if (!busy_) StartRoutine(TakePhoto());
}

void PhotoFrame::StampLogo(Texture& photo) const {
  if (!logo) return;
  auto right = static_cast<int>(logoMargin.x), low = static_cast<int>(logoMargin.y);
  for (int y = 0; y < logo->Height(); ++y)
    for (int x = 0; x < logo->Width(); ++x) {
      // Counted from the right edge: with a photo 1024 wide, a logo of 200 and a margin of 20, it
      // covers the columns 804 to 1003.
      int px = photo.Width() - logo->Width() - right + x, py = low + y;
      Color stamp = logo->Pixel(x, y), under = photo.Pixel(px, py);
      // The logo's alpha is only the share of the mix. Mixed in as well, an alpha of 0.5 would
      // leave an opaque photo at 0.75.
      photo.SetPixel(px, py, Lerp(under, stamp.WithAlpha(1), stamp.a));
    }
  photo.Apply();
}

constexpr float kSlide = 0.35f;
Routine PhotoFrame::Slide(float from, float to) {
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::UnscaledDeltaTime() / kSlide);
    // Fast at first, then slowing: from 900 to 0 it is at 225 after half the time. As t is
    // clamped, it ends exactly at its goal.
    frame->SetLocalPosition({0, LerpUnclamped(from, to, 1 - (1 - t) * (1 - t)), 0});
  }
}

// Slowly at first, and the faster the longer it takes: it is there long before the time is over.
Routine PhotoFrame::FadeTo(Color color, float timerDuration) {
  constexpr float kUnseen = 0.01f;
  // Only alpha decides when it ends, so a colour that starts with the goal's alpha is not changed
  // at all.
  for (float t = 0; std::abs(fadePlane->GetColor().a - color.a) > kUnseen; co_await NextFrame()) {
    t = Clamp01(t + Time::UnscaledDeltaTime() / timerDuration);
    fadePlane->SetColor(Lerp(fadePlane->GetColor(), color, t));
  }
}

// The permission is asked for once; its answer changes nothing that is shown.
void PhotoFrame::Keep(const Ref<Texture>& photo) {
  constexpr const char* kWrite = "android.permission.WRITE_EXTERNAL_STORAGE";
  if (!Device::WasAsked(kWrite)) Device::Ask(kWrite, {});
  Log::Info("SavePngToAlbum -> Will call VornaCamera.");
  MirelPhoto::CameraRoll::Save(photo);
}

void PhotoFrame::Capture() {
  Log::Info("Will take screenshot");
  const auto start = std::chrono::steady_clock::now();
  Ref<Texture> photo = TakeScreenshot(1024, screenShotCamera);
  // Before it is shown and saved, so that both have the logo.
  StampLogo(*photo);
  const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
  Log::Info(Format("Finished taking screenshot {0:F3} seconds later", taken.count()));
  photoPlane->SetTexture(photo);
  Keep(photo);  // before it is seen: the app may end while it slides in
  didCapture();
}

static constexpr Color kDarkVeil(0.05f, 0.03f, 0.1f, 0.55f);

Routine PhotoFrame::Flash() {
  constexpr float kUntilTaken = 0.4f, kUntilSeen = 0.05f, kUntilDark = 0.3f, kDark = 1;
  fadePlane->SetColor(Color::White());
  co_await Seconds(kUntilTaken);
  willCapture();
  co_await EndOfFrame();
  Capture();
  co_await Seconds(kUntilSeen);
  frame->SetActive(true);
  // Runs beside this routine. The veil begins to darken after 0.3 s, shortly before the slide of
  // 0.35 s is over.
  StartRoutine(Slide(900, 0));
  co_await Seconds(kUntilDark);
  co_await FadeTo(kDarkVeil, kDark);
}

Routine PhotoFrame::TakePhoto() {
  constexpr float kWhite = 1, kDark = 2;
  busy_ = true;
  closes_ = false;
  willTake();
  fadePlane->Owner().SetActive(true);
  fadePlane->SetColor(Color::White().WithAlpha(0));
  fadePlane->FadeAlpha(1, 0);  // the last photo took it away
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance()) audio->Play(sound);
  if (flashes) {
    co_await Flash();
  } else {
    co_await FadeTo(Color::White(), kWhite);
    willCapture();
    co_await EndOfFrame();
    Capture();
    co_await FadeTo(kDarkVeil, kDark);
    frame->SetActive(true);
    co_await Slide(900, 0);
  }
  // Taps that came while the photo was being taken don't count; it closes on one that comes from
  // here on.
  closes_ = false;
  while (!closes_) co_await NextFrame();
  willClose();
  fadePlane->FadeAlpha(0, fadeSpeed);
  co_await Slide(0, 900);
  frame->SetActive(false);
  photoPlane->SetTexture(nullptr);
  // The slide has used up 0.35 s of the fade. With a fadeSpeed of 0.5 there are 0.15 s left to
  // wait, with the default none.
  for (float left = fadeSpeed - kSlide; left > 0; left -= Time::UnscaledDeltaTime()) co_await NextFrame();
  fadePlane->Owner().SetActive(false);
  // Before didClose, so that a listener can take the next photo at once.
  busy_ = false;
  didClose();
}

}  // namespace Pictures
