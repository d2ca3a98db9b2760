/*
 * Frames the food for a photo and sets a backdrop with a soft shadow behind it. The camera goes
 * first: SetCameraFraming turns and moves it, then UpdateTransform puts the backdrop before it,
 * and CastShadow renders the scene from there to get the outline of the shadow.
 */
#include "modules/Rollmira/photo/PhotoCamera.h"

#include <algorithm>
#include <cmath>

#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Utils.h"
#include "toolkit/pictures/Screenshot.h"

using namespace engine;

namespace Rollmira {

void DynamicPhotoCamera::Fields(FieldVisitor& f) {
  PhotoCamera::Fields(f);
  f("lookAtBoundsCenter", lookAtBoundsCenter), f("moveBackOnOutsideFraming", moveBackOnOutsideFraming);
  f("moveBackAmount", moveBackAmount), f("maxMoveBackAmount", maxMoveBackAmount);
}

void DynamicPhotoCamera::SetCameraFraming(const Bounds& renderBounds) {
  constexpr float kWide = 0.5f, kHigh = 0.8f;  // shares of the picture that are still small
  SceneObject& stand = Owner();
  // Starts from the same place each time, or the steps back of several photos would add up.
  if (moveBackOnOutsideFraming) stand.SetLocalPosition(initPosition_);
  if (lookAtBoundsCenter) stand.SetRotation(Quaternion::LookRotation(renderBounds.center - stand.Position()));
  if (!moveBackOnOutsideFraming) return;
  // Measured after the turn, since the shares of the picture depend on where the camera looks.
  Vector3 one = GetCamera()->WorldToViewport(renderBounds.Max()),
          other = GetCamera()->WorldToViewport(renderBounds.Min());
  float wide = std::abs(one.x - other.x), high = std::abs(one.y - other.y);
  if (wide <= kWide) wide = 0;
  // Width counts above 0.5, and height is added above 0.8. With 0.6 wide and 0.9 high, back is
  // 1.5; with 0.6 and 0.7 it is 0.6; with 0.4 and 0.7 the camera stays. The maximum caps it before
  // moveBackAmount scales it.
  float back = std::min(high > kHigh ? high + wide : wide, maxMoveBackAmount);
  stand.SetPosition(stand.Position() - stand.Forward() * (moveBackAmount * back));
}

void BackdropImage::Fields(FieldVisitor& f) {
  f("backdropTextures", backdropTextures), f("picture", picture), f("followTransform", followTransform);
  f("followDepthOffset", followDepthOffset), f("dropShadow", dropShadow);
}

void BackdropImage::OnCreate() {
  Utils::ShuffleArray(backdropTextures);
  // Needs at least one texture, as does the modulo in NextBackdrop.
  picture->SetSprite(backdropTextures.front());
  Enable(false);
}

void BackdropImage::NextBackdrop() {
  currentBackdropIndex_ = (currentBackdropIndex_ + 1) % backdropTextures.size();
  picture->SetSprite(backdropTextures[currentBackdropIndex_]);
}

void BackdropImage::UpdateTransform() {
  Owner().SetPosition(followTransform->Position() + followTransform->Forward() * followDepthOffset);
  Owner().SetRotation(followTransform->Rotation());
}

// Each pixel becomes the mean of those around it, along one axis.
static void Blur(std::vector<float>& values, int size, int step, int across) {
  constexpr int kReach = 4;
  // Sums are read from a copy, because values already holds means for the pixels before this one.
  std::vector<float> before = values;
  for (int line = 0; line < size; ++line)
    for (int i = 0; i < size; ++i) {
      float sum = 0;
      // Nine samples. Beyond the border the outermost pixel is repeated, so the divisor stays 9.
      for (int k = -kReach; k <= kReach; ++k)
        sum += before[static_cast<size_t>(line * across + std::clamp(i + k, 0, size - 1) * step)];
      values[static_cast<size_t>(line * across + i * step)] = sum / (2 * kReach + 1);
    }
}

void BackdropImage::CastShadow(Camera& camera) {
  constexpr int kSize = 128;
  constexpr float kDark = 0.42f;
  constexpr Vector2 kAside(0.03f, -0.05f);  // shares of the picture
  // Without the backdrop and on a transparent background, alpha is left only where something is
  // drawn: that is the outline. Both settings are put back right after the screenshot.
  uint32_t seen = std::exchange(camera.cullingMask, camera.cullingMask & ~Layer::Mask(Layer::kBackdrop));
  Color background = std::exchange(camera.backgroundColor, Color(0, 0, 0, 0));
  Ref<Texture> outline = Pictures::TakeScreenshot(kSize, &camera);
  camera.cullingMask = seen;
  camera.backgroundColor = background;

  std::vector<float> dark;
  for (const Color32& pixel : outline->Pixels()) dark.push_back(pixel.a);
  // Rows first, then columns; the second round makes the edge softer than a single box blur would.
  for (int times = 0; times < 2; ++times) {
    Blur(dark, kSize, 1, kSize);
    Blur(dark, kSize, kSize, 1);
  }
  std::vector<Color32>& pixels = outline->EditPixels();
  // One colour throughout, with the blurred outline as alpha: a full 255 becomes 107.
  for (size_t i = 0; i < pixels.size(); ++i)
    pixels[i] = Color32(0x54, 0x1C, 0x2B, static_cast<uint8_t>(dark[i] * kDark));
  outline->Apply();
  dropShadow->SetSprite(MakeAsset<Sprite>(outline, Rect(), Vector2(0.5f, 0.5f), static_cast<float>(kSize)));
  // Height of the view at the backdrop's distance. With a field of view of 60 degrees and 1.8
  // units it is about 2.08, so the shadow is shifted by about 0.06 and -0.10.
  float high = 2 * followDepthOffset * std::tan(camera.fieldOfView / 2 * kDegToRad);
  dropShadow->Owner().SetLocalScale(high);
  dropShadow->Owner().SetLocalPosition(Vector3(kAside * high, -0.01f));
}

}  // namespace Rollmira
