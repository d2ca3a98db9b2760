// What the app learns of the device, and how it turns it.
#include "tests/engine/device/DeviceTest.h"

#include "framework/base/spare/ScreenOrientationUtil.h"
#include "framework/base/system/AndroidPermissionUtil.h"
#include "framework/base/system/DeviceStorageUtil.h"
#include "framework/base/system/UnixCommandLine.h"

using namespace engine;
using namespace MirelUtils;

namespace {

using UtilsDeviceTest = DeviceTest;
constexpr int64_t kMegabyte = 1 << 20;

TEST_F(UtilsDeviceTest, DiskSpaceIsLowBelowATenthOrTheGivenThreshold) {
  // Free and total space. With nothing given the limit is a tenth of the total, 10000 here, so
  // 9000 is low and 11000 is not.
  Device::Set("disk", "9000/100000");
  EXPECT_TRUE(DeviceStorageUtil::IsAvailableDiskSpaceLow(0));
  Device::Set("disk", "11000/100000");
  EXPECT_FALSE(DeviceStorageUtil::IsAvailableDiskSpaceLow(0));
  DeviceStorageUtil::LowDiskSpaceThresholdFunc = [](bool) { return 200 * kMegabyte; };
  Device::Set("disk", "300M");
  // The given bytes come on top of the function's 200 MB. 200 + 100 reaches the 300 that are free,
  // which already counts as low; 200 + 99 does not.
  EXPECT_TRUE(DeviceStorageUtil::IsAvailableDiskSpaceLow(100 * kMegabyte));
  EXPECT_FALSE(DeviceStorageUtil::IsAvailableDiskSpaceLow(99 * kMegabyte));
  EXPECT_EQ(Logged(), "");
  // The first round still has the threshold function, the second runs without it. An unreadable
  // disk is logged but not called low in both. The function is static, so this also leaves it
  // unset for other tests.
  for (int given = 0; given < 2; ++given) {
    Device::Set("disk", "unreadable");
    EXPECT_FALSE(DeviceStorageUtil::IsAvailableDiskSpaceLow(0));
    EXPECT_EQ(Logged(), "Failed to get disk space availableBytes. Reason: The disk gives no answer.\n");
    DeviceStorageUtil::LowDiskSpaceThresholdFunc = nullptr;
  }
}

TEST_F(UtilsDeviceTest, OnlyTheNewestRequestIsAnswered) {
  std::string answers;
  AndroidPermissionUtil::AskForPermission("camera",
                                          [&](bool granted) { answers += granted ? "old yes " : "old no "; });
  AndroidPermissionUtil::AskForPermission("storage",
                                          [&](bool granted) { answers += granted ? "yes " : "no "; });
  // The answer arrives in a later frame, so right after the call nothing counts as asked yet. The
  // first request's callback is never run, not even with a refusal.
  EXPECT_FALSE(AndroidPermissionUtil::HasAskedForPermission("storage"));
  Frames(2);
  EXPECT_EQ(answers, "yes ");
  EXPECT_TRUE(AndroidPermissionUtil::IsPermissionGranted("storage"));
  EXPECT_EQ(Logged(), "Has [storage] asked? [False]\nIs [storage] granted? [True]\n");
}

TEST_F(UtilsDeviceTest, ACommandIsRunAsItStands) {
  // No shell stands between: the variable, the semicolon and the quote reach the program as plain
  // text.
  EXPECT_EQ(UnixCommandLine::RunProgram("echo", {"$HOME; \"x"}), "$HOME; \"x");
  EXPECT_THROW(UnixCommandLine::RunProgram("no such program", {}), std::system_error);
  // Quotes stay quotes, and neither stream holds up the other, however much there is on it.
  EXPECT_EQ(UnixCommandLine::Run("echo \"a  b\"; echo 'c' >&2"), "a  bc");
  // 300000 bytes are more than a pipe usually holds, so reading one stream to its end before the
  // other would leave the command stuck on a full pipe.
  EXPECT_EQ(
      UnixCommandLine::Run("head -c 300000 /dev/zero | tr '\\0' x; head -c 300000 /dev/zero | tr '\\0' y >&2")
          .size(),
      600000u);
}

TEST_F(UtilsDeviceTest, TheScreenTurnsAndTurnsBack) {
  std::string heard;
  ScreenOrientationUtil::DirectionChanged.Clear();
  ScreenOrientationUtil::Initialize(ScreenDirection::Horizontal);
  // Added after Initialize, so the starting direction is not heard.
  ScreenOrientationUtil::DirectionChanged.Add(
      [&](ScreenDirection d) { heard += d == ScreenDirection::Vertical ? "v" : "h"; });
  ScreenOrientationUtil::PushChange(ScreenDirection::Vertical);
  EXPECT_EQ(Screen::Orientation(), ScreenOrientation::kPortrait);
  EXPECT_FALSE(Screen::AllowsRotationTo(ScreenOrientation::kLandscapeRight));
  // Both portrait ways stay allowed while the screen is vertical, so it follows the hand without a
  // change of direction being told.
  Screen::SetHeld(ScreenOrientation::kPortraitUpsideDown);
  EXPECT_EQ(Screen::Orientation(), ScreenOrientation::kPortraitUpsideDown);
  ScreenOrientationUtil::PopChange();
  EXPECT_EQ(Screen::Orientation(), ScreenOrientation::kLandscapeLeft);
  // One pop too many is logged and changes nothing, so no third letter is heard.
  ScreenOrientationUtil::PopChange();
  EXPECT_EQ(heard, "vh");
  EXPECT_EQ(Logged(), "[ScreenOrientationUtil] PopChange called without a previous PushChange\n");
}

}  // namespace
