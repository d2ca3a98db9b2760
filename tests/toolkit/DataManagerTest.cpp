/*
 * Saves short texts through DataManager and reads them back after the files were damaged, deleted
 * or asked to hold too much. Save() and Load() wrap the writer and the reader around one path in a
 * temporary folder, which TearDown() deletes. The tests rely on each save keeping the previous
 * good file as a backup.
 */
#include <filesystem>

#include "engine/core/Random.h"
#include "engine/device/Files.h"
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/saves/DataManager.h"

using namespace engine;
using namespace Toolkit;

class DataManagerTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    // The process id keeps test runs that go on at the same time out of each other's files.
    folder = testing::TempDir() + "saves-" + std::to_string(getpid());
    path = folder + "/garden/plants.dat";
  }
  void TearDown() override {
    Files::Delete(folder);
    WorldTest::TearDown();
  }
  bool Save(const std::string& text) const {
    return DataManager::WriteFile(path, [&](ByteWriter& w) { w.Text(text); });
  }
  std::string Load(bool* corrupt = nullptr) const {
    auto saved = DataManager::ReaderFromCompressedFile(path, corrupt);
    return saved ? std::string(saved->Text()) : "nothing";
  }
  std::string folder, path;
};

TEST_F(DataManagerTest, ADamagedFileGivesTheBackupAndNeverReplacesIt) {
  EXPECT_EQ(Load(), "nothing");
  Save("one leaf");
  Save("two leaves");
  EXPECT_EQ(Load(), "two leaves");
  // Both an empty file and unreadable bytes must count as damage. The backup is read twice here,
  // so loading it must not use it up.
  for (const char* damage : {"", "\xff\xff garbage"}) {
    Files::Write(path, damage);
    bool corrupt = false;
    EXPECT_EQ(Load(&corrupt), "one leaf");
    EXPECT_TRUE(corrupt);
  }
  Save("three leaves");
  EXPECT_EQ(Load(), "three leaves");
  Files::Write(path, "");
  EXPECT_EQ(Load(), "one leaf") << "the damaged file was no backup";
  Logged();
}

TEST_F(DataManagerTest, ProgressAfterADeletedFileIsThereAtTheNextStart) {
  Save("old");
  EXPECT_EQ(Load(), "old");
  Files::Delete(folder);
  Save("new");
  EXPECT_EQ(Load(), "new");
  Files::Delete(path);
  // Starts as true, so the check below shows that Load() writes false for a file that is merely
  // absent.
  bool corrupt = true;
  EXPECT_EQ(Load(&corrupt), "nothing");
  EXPECT_FALSE(corrupt);
}

TEST_F(DataManagerTest, WhatDoesNotFitLeavesTheFileAsItWas) {
  Save("small");
  EXPECT_FALSE(Save(std::string(DataManager::bufferSize, 'a')));
  EXPECT_EQ(Logged(), "Failed to compress buffer\n");
  // This text is short enough for the buffer, but random bytes hardly compress, so it fails at the
  // packed size. The same length of equal letters is saved below.
  std::string noise(DataManager::bufferSize - 100, ' ');
  for (char& c : noise) c = static_cast<char>(Random::Range(0, 256));
  EXPECT_FALSE(Save(noise));
  EXPECT_EQ(Load(), "small");
  EXPECT_TRUE(Save(std::string(DataManager::bufferSize - 100, 'a')));
}
