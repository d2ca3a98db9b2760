// Pictures are taken, flashed and kept.
#include "engine/device/Preferences.h"
#include "engine/device/SavedFile.h"
#include "engine/render/ImageFile.h"
#include "framework/pictures/photos/CameraRoll.h"
#include "framework/pictures/photos/PhotoCamera.h"
#include "framework/pictures/spare/PhotoFlash.h"
#include "tests/engine/device/DeviceTest.h"
#include "tests/engine/render/RenderTest.h"

using namespace engine;
using namespace MirelPhoto;

namespace {

using PhotoTest = RenderTest;
using CameraRollTest = DeviceTest;

TEST_F(PhotoTest, APhotoIsWhatTheCameraSeesOneFrameLater) {
  auto camera = NewCamera();
  auto photographer = camera->Owner().Add<PhotoCamera>();
  // The photographer switches the camera off, so that it doesn't draw to the screen by itself.
  EXPECT_FALSE(camera->Enabled());
  NewSquare({1, 0, 0, 1}, {0, 0}, 32);
  Ref<Texture> photo;
  bool overlaid = false;
  // The first callback runs within the call, while the target can still be drawn over; the second
  // gets the finished texture a frame later. Both write to locals, so these must outlive that
  // frame.
  photographer->TakePhoto(
      128, 64, [&](RenderTexture& target, SceneObject&) { overlaid = target.Width() == 128; },
      [&](const Ref<Texture>& taken) { photo = taken; });
  EXPECT_TRUE(overlaid);
  EXPECT_FALSE(photo);
  Frames(1);
  ASSERT_TRUE(photo);
  EXPECT_EQ(photo->Width(), 128);
  EXPECT_EQ(photo->Pixel(64, 32), kRed);
  // The square sits in the middle of the view, and 44 pixels to its left there is just background.
  EXPECT_EQ(photo->Pixel(20, 32), kBlack);
  // The target is let go once the photo is delivered.
  EXPECT_FALSE(photographer->RenderTarget);
}

TEST_F(PhotoTest, TheFlashCoversTheViewThenFadesAndGoes) {
  auto camera = NewCamera();
  // Turning and scaling the camera shows that the flash is fitted to the view itself; otherwise a
  // corner could stay uncovered.
  camera->Owner().SetLocalEulerAngles({0, 0, 30});
  camera->Owner().SetLocalScale(2);
  int done = 0;
  Ref<PhotoFlash> flash = PhotoFlash::Create(camera, 1, [&] { ++done; });
  // The flash has to run on unscaled time, or it would hang on white while the game is paused.
  Time::SetTimeScale(0);
  Frames(3);
  for (int corner : {0, kSize - 1}) EXPECT_EQ(At(corner, kSize - 1), kWhite);
  EXPECT_EQ(flash->State(), PhotoFlashState::White);
  Frames(26);
  EXPECT_EQ(flash->State(), PhotoFlashState::Fade);
  // The fade follows a cubic curve: 26 of 30 frames give 1 - 0.651 = 0.349, so red is near 89. The
  // tolerance leaves room for a frame more or less.
  EXPECT_NEAR(At(0, 0).r, 255 * (1 - std::pow(26 / 30.0f, 3.0f)), 12);
  Frames(8);
  EXPECT_EQ(done, 1);
  // The flash destroys itself when done, which makes this reference read as empty.
  EXPECT_FALSE(flash);
  EXPECT_EQ(At(0, 0), kBlack);
}

TEST_F(CameraRollTest, APictureLandsInTheGalleryUnlessThatIsSwitchedOff) {
  Clock::SetStart(1709647629007);
  std::string name = CameraRoll::DefaultFilename();
  EXPECT_EQ(name.size(), 25u);
  // Day, hour and minute depend on the local time zone, so the test leaves them open and checks
  // the parts that no zone changes.
  EXPECT_TRUE(name.starts_with("2024-03-0") && name.ends_with("09.007.png")) << name;
  Preferences::SetInt("MirelPhoto.SaveToCameraRollEnabled", 0);
  Ref<Texture> texture = MakeAsset<Texture>(3, 2, Color32(1, 2, 3));
  CameraRoll::Save(texture);
  const std::string &gallery = Application::Where().gallery, &own = Application::Where().data;
  EXPECT_TRUE(Files::List(gallery).empty());
  Preferences::Delete("MirelPhoto.SaveToCameraRollEnabled");
  CameraRoll::Save(texture);
  std::string file = Files::Read(gallery + "/" + name).value_or("");
  // Index 5 is the last of the 3 by 2 pixels, so the whole picture has to have been decoded.
  EXPECT_EQ(ImageFile::Decode(file, 3, 2)[5], Color32(1, 2, 3));
  EXPECT_EQ(Files::Read(own + "/" + name), file);
  Clock::UseSystem();
  // Where the gallery can't be written, the app's own copy stays.
  Files::Delete(gallery);
  // An empty file now stands where the folder was, so nothing can be written below that path.
  Files::Write(gallery, "");
  CameraRoll::SaveScreenshot(texture, "x.png");
  EXPECT_TRUE(Files::Exists(own + "/x.png"));
  // Drops what is still held for the gallery, so that no later attempt writes it.
  SavedFile::ForgetHeld(gallery);
}

TEST_F(CameraRollTest, AFullDiskGetsItsPicturesOnceThereIsRoom) {
  const Ref<Texture> texture = MakeAsset<Texture>(3, 2, Color32(1, 2, 3));
  Device::Set("disk", "0");
  for (const char* name : {"x.png", "y.png"}) CameraRoll::SaveScreenshot(texture, name);
  EXPECT_TRUE(Files::List(Application::Where().gallery).empty());
  Device::Set("disk", "10G");
  // Writes that failed on the full disk are held, and this call makes up for them: two pictures in
  // two folders, four files in all.
  EXPECT_TRUE(SavedFile::WriteHeld());
  for (const char* name : {"x.png", "y.png"})
    for (const std::string& folder : {Application::Where().data, Application::Where().gallery})
      EXPECT_EQ(Files::Read(folder + "/" + name), texture->EncodePng());
  Logged();
}

}  // namespace
