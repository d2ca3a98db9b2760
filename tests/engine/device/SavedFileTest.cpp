// Whatever happens to a save, what the child had is still there.
#include <sys/resource.h>

#include <csignal>
#include <fstream>

#include "engine/device/SavedFile.h"
#include "tests/engine/device/DeviceTest.h"

using namespace engine;

namespace {

// No file can grow beyond so many bytes: the system stops in the middle, as it does on a full disk.
class NoRoom {
 public:
  // Going over the limit raises SIGXFSZ, which ends the process by default. Ignored, it lets the
  // write fail with an error instead, so it has to be ignored before the limit is lowered.
  explicit NoRoom(rlim_t bytes) : signal_(std::signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &before_);
    // Only the soft limit shrinks. The hard limit stays as it was, since a process without
    // privileges can't raise that again.
    const rlimit less{bytes, before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &less);
  }
  // The limit is lifted before the signal gets its old handler back, so no write can meet the low
  // limit while the signal ends the process.
  ~NoRoom() {
    setrlimit(RLIMIT_FSIZE, &before_);
    std::signal(SIGXFSZ, signal_);
  }

 private:
  rlimit before_{};
  void (*signal_)(int);
};

// Each test runs once per saved form. File() makes a new SavedFile for every call, so what a test
// reads back comes from the disk or from state that all SavedFile objects share, not from the
// object that wrote it.
class SavedFileTest : public DeviceTest, public testing::WithParamInterface<SavedForm> {
 protected:
  void SetUp() override {
    DeviceTest::SetUp();
    path = root + "/files/toy/world";
  }
  void TearDown() override {
    Logged();
    DeviceTest::TearDown();
  }
  SavedFile File() const { return SavedFile(path, GetParam()); }
  void Save(std::string_view text) const { EXPECT_TRUE(File().Write(text)) << Logged(); }
  std::string Load() const {
    // Stays if Read() never calls back, which tells a save that is missing from one that is empty.
    std::string text = "nothing";
    File().Read([&](std::string_view saved) { text = saved; });
    return text;
  }
  // A missing file and an empty one both give "".
  static std::string Bytes(const std::string& file) { return Files::Read(file).value_or(""); }
  std::vector<std::string> Names() const { return Files::List(root + "/files/toy"); }
  std::string path;
};

TEST_P(SavedFileTest, EveryFlippedBitAndEveryCutGivesTheBackup) {
  const std::string latest = "Two leaves, 12 seeds and a long, long, long root";
  // The second save turns the first into the backup, so "one leaf" is what a damaged file must
  // fall back to.
  Save("one leaf");
  Save(latest);
  const std::string whole = Bytes(path), backup = Bytes(path + ".bak");
  // Steps of 5 bits touch every byte, and every place within a byte in turn: bit 5 is in byte 0,
  // bit 10 is bit 2 of byte 1, bit 15 is bit 7 of byte 1.
  for (size_t bit = 0; bit < whole.size() * 8; bit += 5) {
    std::string damaged = whole;
    damaged[bit / 8] = static_cast<char>(damaged[bit / 8] ^ 1 << bit % 8);
    // Written past SavedFile, which would add a good checksum. The stream is a temporary, so it is
    // closed before Load() reads.
    std::ofstream(path, std::ios::binary) << damaged;
    const std::string loaded = Load();
    // Where the last line of a text is no checksum any more, the rest is taken as it is.
    const bool isWhole = GetParam() == SavedForm::kText && loaded.starts_with(latest);
    EXPECT_TRUE(isWhole || loaded == "one leaf") << "bit " << bit << ": " << loaded;
    // Each round needs the same backup, so a load may not use it up or change it.
    EXPECT_EQ(Bytes(path + ".bak"), backup);
    Files::Delete(path + ".damaged");
  }
  // Whoever reads a text sees whether its end is missing.
  for (size_t size = 0; size < (GetParam() == SavedForm::kText ? 1 : whole.size()); ++size) {
    // A compressed save is cut to each length from 0 to one byte short. For a text only the empty
    // file is tried.
    Files::Write(path, whole.substr(0, size));
    EXPECT_EQ(Load(), "one leaf") << size;
  }
}

TEST_P(SavedFileTest, WhatCannotBeUnderstoodIsKeptAndTheBackupIsUsed) {
  Save("one");
  Save("other toy");
  const std::string other = Bytes(path);
  std::string text;
  auto understand = [&](std::string_view saved) {
    // A reader refuses a save by throwing. Read() then hands it the backup, and returns true if
    // that one is accepted.
    if (saved != "one") throw std::runtime_error("it isn't a number");
    text = saved;
  };
  EXPECT_TRUE(File().Read(understand));
  EXPECT_EQ(text, "one");
  EXPECT_EQ(Bytes(path + ".damaged"), other);
  EXPECT_EQ(Bytes(path), Bytes(path + ".bak")) << "whoever lists saves finds it again";
  Save("two");
  EXPECT_EQ(Load(), "two");
  EXPECT_EQ(Names(), (std::vector<std::string>{"world", "world.bak", "world.damaged"}));
}

TEST_P(SavedFileTest, AFileThatCannotBeOpenedIsNeverOverwritten) {
  Save("one");
  Save("two");
  Files::Delete(path);
  // This makes a folder called "world", which can't be opened as a file though something is there.
  Files::Write(path + "/inside", "a folder in its place");
  EXPECT_EQ(Load(), "one");
  Save("three");
  EXPECT_EQ(Load(), "three");
  EXPECT_EQ(Bytes(path + ".damaged/inside"), "a folder in its place");
}

TEST_P(SavedFileTest, AFileThatWasDamagedSinceItWasReadIsNoBackup) {
  Save("one");
  Save("two");
  std::string damaged = Bytes(path);
  // In a text save this turns "two" into "tvo", which no longer fits its checksum.
  damaged[1] ^= 1;
  Files::Write(path, damaged);
  Save("three");
  // With the newest save emptied only the backup can answer. "one" shows that the damaged "two"
  // didn't take its place when "three" was saved.
  Files::Write(path, "");
  EXPECT_EQ(Load(), "one");
}

TEST_P(SavedFileTest, ABackupThatCannotBeReadNowIsKept) {
  // Here the backup's own place is taken by a folder. It has to be moved aside, not deleted,
  // before "one" can become the backup.
  Files::Write(path + ".bak/inside", "all that is left of a garden");
  Save("one");
  Save("two");
  EXPECT_EQ(Bytes(path + ".bak.damaged/inside"), "all that is left of a garden");
  Files::Delete(path);
  EXPECT_EQ(Load(), "one");
}

TEST_P(SavedFileTest, ARefusedSaveSaysWhyAndPlayGoesOn) {
  Files::Write(root + "/files/toy", "a file where the folder should be");
  EXPECT_FALSE(File().Write("one"));
  EXPECT_NE(Logged().find(path + " can't be saved now: Can't make the folder"), std::string::npos);
  Files::Delete(root + "/files/toy");
  Save("one");
  EXPECT_EQ(Load(), "one");
}

TEST_P(SavedFileTest, AFullDiskLeavesTheFileAndItsBackupAsTheyWere) {
  Save("one");
  Save("two");
  const std::string whole = Bytes(path), backup = Bytes(path + ".bak");
  {
    // The limit counts for each file, so the short saves already there are untouched while the
    // longer text fails partway.
    const NoRoom noRoom(10);
    EXPECT_FALSE(File().Write("three leaves, none of which fits on the disk"));
  }
  EXPECT_EQ(Bytes(path), whole);
  EXPECT_EQ(Bytes(path + ".bak"), backup);
  // The half-written file is gone too, not only kept out of the way.
  EXPECT_EQ(Names(), (std::vector<std::string>{"world", "world.bak"}));
}

TEST_P(SavedFileTest, WhatIsHeldIsReadUntilThereIsRoom) {
  Save("one");
  const std::string more = "three leaves, none of which fits on the disk", folder = root + "/files/toy";
  // The order matters: the first round drops the held text and must leave "one" in the file, the
  // second writes it over that.
  for (const bool isDeleted : {true, false}) {
    {
      const NoRoom noRoom(10);
      EXPECT_FALSE(File().WriteOrHold(more));
      // Without room this fails again, and the text must still be held for the next try.
      SavedFile::WriteHeld();
      EXPECT_EQ(Load(), more);
    }
    if (isDeleted) SavedFile::ForgetHeld(folder);
    SavedFile::WriteHeld();
    // Nothing is held after this, so the Load() below shows what is in the file and not what is in
    // memory.
    SavedFile::ForgetHeld(folder);
    EXPECT_EQ(Load(), isDeleted ? "one" : more) << "in the file";
  }
}

INSTANTIATE_TEST_SUITE_P(Forms, SavedFileTest, testing::Values(SavedForm::kText, SavedForm::kCompressed));

using OldSaves = DeviceTest;

// Compressed blocks had their checksum inside, and the first files had none.
TEST_F(OldSaves, Open) {
  const std::string path = root + "/old", text = "{\"leaves\": 2}";
  EXPECT_TRUE(SavedFile(path).Write(text));
  const std::string sealed = Files::Read(path).value();
  // The second byte is the length less 15, so the content needs at least 15 bytes, and few enough
  // for the rest to fit in one byte.
  const auto block = [](const std::string& bytes) {  // that only quotes
    return std::string{'\xf0', static_cast<char>(bytes.size() - 15)} + bytes;
  };
  // The text alone has 13 bytes, too few for block(). With the addition it has 28, and the second
  // byte becomes 13.
  const std::string plain = text + " and four seeds";
  for (const auto& [form, stored, content] : {std::tuple(SavedForm::kText, text, text),
                                              {SavedForm::kCompressed, block(sealed), text},
                                              {SavedForm::kCompressed, block(plain), plain}}) {
    Files::Write(path, stored);
    std::string read;
    EXPECT_TRUE(SavedFile(path, form).Read([&](std::string_view saved) { read = saved; })) << Logged();
    EXPECT_EQ(read, content);
  }
}

TEST_F(OldSaves, LeftoversOfKilledSavesGoAtTheNextStart) {
  // Writes the new file but never puts it in the place of the old one, as if the app was killed in
  // between.
  const std::string left = Files::WriteBeside(root + "/files/toy/world", "half", FileAccess::kNormal);
  Files::Write(root + "/files/toy/house.new-folder/room", "half");
  Files::Write(root + "/files/toy/world.new-hat", "a child's");
  Start();
  EXPECT_FALSE(Files::Exists(left));
  // The half-made folder is gone as well, but ".new-" in a name isn't reason enough to delete a
  // file.
  EXPECT_EQ(Files::List(root + "/files/toy"), std::vector<std::string>{"world.new-hat"});
}

}  // namespace
