#pragma once
// A fresh device with an installation of its own in a temporary folder.
#include <unistd.h>

#include <filesystem>

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Quality.h"
#include "engine/device/Screen.h"
#include "tests/engine/scene/WorldTest.h"

class DeviceTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    char name[] = "/tmp/device-test-XXXXXX";
    root = mkdtemp(name);
    Start();
  }
  void TearDown() override {
    engine::Files::Delete(root);
    Forget();
    WorldTest::TearDown();
  }
  // As if the app was started again on the same installation.
  static void Start() {
    Forget();
    engine::Application::SetFolders(root, "");
  }
  static void Forget() {
    engine::Application::Reset();
    engine::Device::Reset();
    engine::Screen::Reset();
    engine::Quality::Reset();
  }
  static int Rights(const std::string& path) {
    return static_cast<int>(std::filesystem::status(path).permissions()) & 0777;
  }
  static inline std::string root;
};
