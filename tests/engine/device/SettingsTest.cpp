// What the device reports can be set, and says so when it can't.
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/render/Display.h"
#include "tests/engine/device/DeviceTest.h"

using namespace engine;

namespace {

using SettingsTest = DeviceTest;

// Values go in as text through Device::Set() and come out typed, from the device or from the part
// of the engine they belong to, such as the clock.
TEST_F(SettingsTest, WhatWasSetIsReported) {
  Device::Set("network", "carrier");
  EXPECT_EQ(Device::Network(), Network::kCarrier);
  Device::Set("locale", "zh-Hant-TW,en");
  EXPECT_EQ(Device::Locale().identifier, "zh-Hant-TW");
  // The first entry of the list is also the locale's identifier.
  EXPECT_EQ(Device::Locale().preferred, (std::vector<std::string>{"zh-Hant-TW", "en"}));
  Device::Set("disk", "300M/32G");
  // M and G count in powers of two: 300M is 300 * 2^20 = 314572800 bytes.
  EXPECT_EQ(Device::FreeBytes(), 300LL << 20);
  EXPECT_EQ(Device::TotalBytes(), 32LL << 30);
  // This value is accepted. It makes the later question fail, as a disk that can't be asked would.
  Device::Set("disk", "unreadable");
  EXPECT_THROW(Device::FreeBytes(), std::runtime_error);
  Device::Set("link", "app://open?navigateto=menu/hushwick");
  EXPECT_EQ(Device::OpeningLink(), "app://open?navigateto=menu/hushwick");
  Device::Set("clock", "2024-12-24T18:30:00Z");
  EXPECT_EQ(Clock::UtcMilliseconds(), 1735065000000);
  // A clock that was set moves with the frames and not with real time: 60 frames add exactly 1000
  // milliseconds.
  Frames(60);
  EXPECT_EQ(Clock::UtcMilliseconds(), 1735065001000);
  // Forget() has no call for the clock, so the test gives it back itself.
  Clock::UseSystem();
  Device::Set("memory", "2048");
  EXPECT_EQ(Device::Facts().memoryMegabytes, 2048);
}

TEST_F(SettingsTest, WhatCannotBeSetIsRefused) {
  // Among them are a misspelt key, more free space than there is in total (3G of 2G), a size
  // beyond 64 bits (9999999999 * 2^30 is over 2^63), a 13th month and a safe area with three
  // numbers instead of four.
  const char* const wrong[][2] = {{"netwrok", "none"},     {"network", "wifi"}, {"locale", "fr_CA"},
                                  {"locale", ""},          {"disk", "-1"},      {"disk", "3G/2G"},
                                  {"disk", "9999999999G"}, {"dpi", "x"},        {"clock", "yesterday"},
                                  {"clock", "2024-13-01"}, {"seed", "1.5"},     {"quality", "99"},
                                  {"safearea", "1,2,3"},   {"memory", "-5"},    {"orientation", "up"}};
  for (auto [key, value] : wrong)
    EXPECT_THROW(Device::Set(key, value), std::invalid_argument) << key << "=" << value;
}

TEST_F(SettingsTest, TheScreenTurnsOnlyWhereItMay) {
  Display::SetSize(1280, 720);
  EXPECT_EQ(Screen::Orientation(), ScreenOrientation::kLandscapeLeft);
  // The device is held upright, but the screen doesn't follow until portrait is allowed. The wish
  // is remembered: allowing it below turns the screen without another Set().
  Device::Set("orientation", "portrait");
  EXPECT_EQ(Screen::Orientation(), ScreenOrientation::kLandscapeLeft);
  Screen::AllowRotationTo(ScreenOrientation::kPortrait, true);
  EXPECT_EQ(Screen::Orientation(), ScreenOrientation::kPortrait);
  EXPECT_EQ(Screen::Height(), 720);
  // An upright screen keeps the window's height and swaps the proportions: 720 * 720 / 1280 = 405.
  EXPECT_EQ(Screen::Width(), 405);
  Screen::AllowRotationTo(ScreenOrientation::kPortrait, false);
  EXPECT_EQ(Screen::Width(), 1280);
}

TEST_F(SettingsTest, ALowerResolutionKeepsThePlacesOfFingers) {
  Display::SetSize(1280, 800);
  // The number is the height. The width follows the window's shape: 400 * 1280 / 800 = 640.
  Screen::SetResolution(400);
  EXPECT_EQ(Screen::Width(), 640);
  EXPECT_EQ(Screen::Height(), 400);
  // Window places count from the top and screen places from the bottom, so the window's upper
  // right corner is at the screen's full height.
  EXPECT_EQ(Display::FromWindow({1280, 0}), Vector2(640, 400));
  Screen::SetResolution(200);
  EXPECT_EQ(Screen::Width(), 320);
  Screen::SetResolution(800);
  EXPECT_EQ(Screen::Width(), 1280);
}

TEST_F(SettingsTest, TheScreenTellsOfEachChangeOnce) {
  Display::SetSize(1280, 720);
  // Lets the change of size pass before anyone listens, so that it isn't counted.
  Frames(1);
  int told = 0;
  Screen::OnChanged().Add([&] { ++told; });
  // Turns the screen although portrait wasn't allowed, unlike the device's own orientation.
  Screen::SetOrientation(ScreenOrientation::kPortrait);
  Frames(2);
  EXPECT_EQ(told, 1);
  Device::Set("safearea", "0,20,0,40");
  Frames(2);
  EXPECT_EQ(told, 2);
  // The margins 20 and 40 come off the height, 720 - 20 - 40 = 660, and the area starts at 20. The
  // width is that of the upright screen.
  EXPECT_EQ(Screen::SafeArea(), (Rect{0, 20, 405, 660}));
}

TEST_F(SettingsTest, APermissionIsAnsweredInALaterFrameAndRemembered) {
  int answers = 0;
  // A yes adds 1 and a no adds 100, so the sum shows which answers came and how often: 101 is one
  // of each.
  Device::Ask("CAMERA", [&](bool granted) { answers += granted ? 1 : 100; });
  EXPECT_FALSE(Device::IsGranted("CAMERA") || Device::WasAsked("CAMERA"));
  EXPECT_EQ(answers, 0);
  Frames(2);
  EXPECT_EQ(answers, 1);
  Device::Set("permissions", "refused");
  Device::Ask("MICROPHONE", [&](bool granted) { answers += granted ? 1 : 100; });
  Frames(1);
  EXPECT_EQ(answers, 101);
  Preferences::Save();
  // Start() resets the device, so the answers found below come from the saved installation.
  Start();
  EXPECT_TRUE(Device::IsGranted("CAMERA"));
  EXPECT_TRUE(Device::WasAsked("MICROPHONE") && !Device::IsGranted("MICROPHONE"));
}

TEST_F(SettingsTest, LowMemoryIsToldOnceToWhoeverListensNext) {
  Device::Set("memory", "low");
  // A frame passes with nobody listening, and the warning must wait for the first listener.
  Frames(1);
  int told = 0;
  Application::OnLowMemory().Add([&] { ++told; });
  Frames(2);
  EXPECT_EQ(told, 1);
}

TEST_F(SettingsTest, OnlyAddressesAreOpened) {
  // Static, so that the opener can reach it without a capture. It is cleared because it outlives
  // the test.
  static std::string opened;
  opened.clear();
  Application::SetOpener([](const std::string& address) { return opened = address, true; });
  // Refused are addresses without a scheme, with a malformed one, with nothing behind it, and
  // those of local files.
  for (const char* wrong : {"", "page", "-x:y", "file:///bin/sh", "http:", ":x"})
    EXPECT_FALSE(Application::OpenAddress(wrong)) << wrong;
  EXPECT_EQ(opened, "");
  Logged();
  EXPECT_TRUE(Application::OpenAddress("https://example.com/a?token=secret"));
  // The opener gets the address whole, while the log may not show the token.
  EXPECT_EQ(opened, "https://example.com/a?token=secret");
  EXPECT_EQ(Logged().find("secret"), std::string::npos);
}

}  // namespace
