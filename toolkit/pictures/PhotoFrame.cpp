#include "toolkit/pictures/PhotoFrame.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/ui/RawImage.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/mirelphoto/CameraRoll.h"
#include "toolkit/pictures/Screenshot.h"

using namespace engine;

namespace Pictures {

void PhotoFrame::Fields(FieldVisitor& f) {
  f("frame", frame), f("photoPlane", photoPlane), f("fadePlane", fadePlane), f("logo", logo),
      f("sound", sound);
  f.Operation("ClosePhoto", this, &PhotoFrame::ClosePhoto);
}

void PhotoFrame::Take() {
  if (!busy_) StartRoutine(TakePhoto());
}

void PhotoFrame::StampLogo(Texture& photo) const {
  constexpr int kMargin = 20;
  if (!logo) return;
  for (int y = 0; y < logo->Height(); ++y)
    for (int x = 0; x < logo->Width(); ++x) {
      int px = photo.Width() - logo->Width() - kMargin + x, py = kMargin + y;
      Color stamp = logo->Pixel(x, y), under = photo.Pixel(px, py);
      photo.SetPixel(px, py, Lerp(under, stamp.WithAlpha(1), stamp.a));
    }
  photo.Apply();
}

Routine PhotoFrame::Slide(float from, float to) {
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / 0.35f);
    frame->SetLocalPosition({0, LerpUnclamped(from, to, 1 - (1 - t) * (1 - t)), 0});
  }
}

Routine PhotoFrame::TakePhoto() {
  busy_ = true;
  closes_ = false;
  willTake();
  fadePlane->Owner().SetActive(true);
  fadePlane->SetColor(Color::White());
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance()) audio->Play(sound);
  co_await Seconds(0.4f);
  co_await EndOfFrame();
  Ref<Texture> photo = TakeScreenshot(1024);
  StampLogo(*photo);
  MirelPhoto::CameraRoll::Save(photo);
  photoPlane->SetTexture(photo);
  frame->SetActive(true);
  fadePlane->FadeColor(Color(0.05f, 0.03f, 0.1f, 0.55f), 0.5f);
  co_await Slide(900, 0);
  closes_ = false;
  while (!closes_) co_await NextFrame();
  fadePlane->FadeAlpha(0, 0.35f);
  co_await Slide(0, 900);
  frame->SetActive(false);
  photoPlane->SetTexture(nullptr);
  fadePlane->Owner().SetActive(false);
  fadePlane->SetRendererColor(Color::White());
  busy_ = false;
  didClose();
}

}  // namespace Pictures
