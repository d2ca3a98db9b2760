// What is stored comes back whole, and nothing that can't be read is lost.
#include <sys/wait.h>

#include <bit>
#include <cmath>
#include <limits>

#include "engine/device/KeyStore.h"
#include "engine/device/Preferences.h"
#include "tests/engine/device/DeviceTest.h"

using namespace engine;

namespace {

using StorageTest = DeviceTest;

TEST_F(StorageTest, PreferencesComeBackWithTheirTypes) {
  // Values that a detour through decimal text easily loses: a negative zero, the smallest and the
  // largest float, and two that aren't finite numbers.
  const float floats[] = {0.1f,
                          -0.0f,
                          1,
                          1e-45f,
                          3.4028235e38f,
                          std::numeric_limits<float>::quiet_NaN(),
                          -std::numeric_limits<float>::infinity()};
  // The last text isn't valid UTF-8 and has a zero inside. Its length is given because the string
  // would end at that zero otherwise.
  const std::string texts[] = {"", "Grüße \"x\"\n", std::string("\xff\x00\x80", 3)};
  for (size_t i = 0; i < std::size(floats); ++i)
    Preferences::SetFloat("float" + std::to_string(i), floats[i]);
  for (size_t i = 0; i < std::size(texts); ++i) Preferences::SetString("text" + std::to_string(i), texts[i]);
  Preferences::SetInt("zero", 0);
  Preferences::SetInt("gone", 5);
  Preferences::Delete("gone");
  EXPECT_TRUE(Preferences::Save());
  Start();
  // Bits are compared because NaN doesn't equal itself and -0.0 equals 0.0. The default 7 is none
  // of the stored values, so a lost one shows.
  for (size_t i = 0; i < std::size(floats); ++i)
    EXPECT_EQ(std::bit_cast<uint32_t>(Preferences::GetFloat("float" + std::to_string(i), 7)),
              std::bit_cast<uint32_t>(floats[i]));
  for (size_t i = 0; i < std::size(texts); ++i)
    EXPECT_EQ(Preferences::GetString("text" + std::to_string(i), "none"), texts[i]);
  EXPECT_TRUE(Preferences::Has("zero"));
  // A stored 0 isn't the same as nothing stored, which would give the 3.
  EXPECT_EQ(Preferences::GetInt("zero", 3), 0);
  EXPECT_EQ(Preferences::GetInt("gone", 3), 3);
  // Another type's value reads as absent.
  EXPECT_EQ(Preferences::GetString("zero"), "");
  // The value is 1, which looks like an integer when written down, but it must come back as a
  // float only.
  EXPECT_EQ(Preferences::GetInt("float2", 3), 3);
  EXPECT_EQ(Preferences::GetFloat("zero", 3), 3);
}

TEST_F(StorageTest, PreferencesAreSavedWhenTheAppPausesForTheOwnerOnly) {
  Preferences::SetInt("x", 1);
  // The pause alone saves: nothing here calls Preferences::Save().
  Application::SetPaused(true);
  EXPECT_EQ(Rights(root + "/preferences.json"), 0600);
  Start();
  EXPECT_EQ(Preferences::GetInt("x"), 1);
}

TEST_F(StorageTest, ADamagedPreferencesFileIsKeptAside) {
  // The first text is cut off. The second is valid JSON, but a list where an object is needed.
  for (const char* text : {"{\"x\": 1", "[]"}) {
    Files::Write(root + "/preferences.json", text);
    Start();
    EXPECT_FALSE(Preferences::Has("x"));
    EXPECT_NE(Logged().find("damaged"), std::string::npos);
    // After the damage a new file can be saved, which the next round replaces with its own damaged
    // one.
    Preferences::SetInt("y", 2);
    EXPECT_TRUE(Preferences::Save());
  }
  EXPECT_EQ(Files::Read(root + "/preferences.json.damaged"), "{\"x\": 1");
  // The second damaged file gets a number and doesn't overwrite the first.
  EXPECT_EQ(Files::Read(root + "/preferences.json.damaged-2"), "[]");
}

TEST_F(StorageTest, AFileThatCannotBeReplacedStaysAsItIs) {
  std::string folder = root + "/taken";
  Files::Write(folder + "/inside", "old");
  EXPECT_THROW(Files::Write(folder, "new"), std::runtime_error);
  EXPECT_EQ(Files::Read(folder + "/inside"), "old");
  // A leftover of the failed write would show up in this list.
  EXPECT_EQ(Files::List(root), (std::vector<std::string>{"cache", "external", "files", "taken"}));
  // A missing file is an ordinary answer. One that is there but can't be read throws, so that
  // nobody takes it for missing.
  EXPECT_EQ(Files::Read(root + "/nothing"), std::nullopt);
  EXPECT_THROW(Files::Read(folder), std::runtime_error);
}

TEST_F(StorageTest, NoTwoAppsShareAFolder) {
  // The claim on a folder holds between processes, so it takes a second one to test it.
  const pid_t other = ::fork();
  // The child reports by its exit code: 7 for the expected refusal, 0 if it got the folder, 1 for
  // another runtime error. It leaves by _exit() so that it doesn't go on with the parent's tests
  // and cleaning up.
  if (other == 0) {
    try {
      Start();  // what the first one holds is let go in this copy only
      ::_exit(0);
    } catch (const std::runtime_error& problem) {
      ::_exit(std::string_view(problem.what()).ends_with("is open already.") ? 7 : 1);
    }
  }
  int status = 0;
  ::waitpid(other, &status, 0);
  EXPECT_EQ(WEXITSTATUS(status), 7);
}

TEST_F(StorageTest, WithoutItsFoldersTheAppPlaysOn) {
  const std::string other = root + "/other";
  // Files with the names of the folders keep these from being made.
  for (const char* name : {"/files", "/cache", "/external"}) Files::Write(other + name, "in its place");
  Forget();
  // The failure is logged and not thrown, and what was in the way stays.
  Application::SetFolders(other, "");
  EXPECT_NE(Logged().find("Can't make the folder " + other + "/cache"), std::string::npos);
  EXPECT_EQ(Files::Read(other + "/files"), "in its place");
}

TEST_F(StorageTest, TheKeyStoreRevealsOnlyWhatItProtected) {
  for (const std::string& secret : {std::string(), std::string("token"), std::string(5000, 'x')}) {
    std::string stored = KeyStore::Protect(secret);
    EXPECT_EQ(stored.find("token"), std::string::npos);
    // Protecting the same secret twice gives different results, so equal secrets can't be told
    // from what is stored.
    EXPECT_NE(stored, KeyStore::Protect(secret));
    EXPECT_EQ(KeyStore::Reveal(stored), secret);
    // One changed bit in the middle must make the whole value unreadable, not give a slightly
    // different secret.
    stored[stored.size() / 2] ^= 1;
    EXPECT_EQ(KeyStore::Reveal(stored), std::nullopt);
  }
  // Also refused are a text without the prefix and a prefix with nothing or too little behind it.
  EXPECT_EQ(KeyStore::Reveal("token"), std::nullopt);
  EXPECT_EQ(KeyStore::Reveal("protected:"), std::nullopt);
  EXPECT_EQ(KeyStore::Reveal("protected:AAAA"), std::nullopt);
  EXPECT_EQ(Rights(root + "/device.key"), 0600);
}

TEST_F(StorageTest, WithoutItsFilesTheDeviceHasAKeyAndANameUntilTheAppEnds) {
  // Made with the first installation's key, which the second one doesn't have.
  const std::string hidden = KeyStore::Protect("token");
  const std::string other = root + "/other";
  // Folders in place of both files, so these can neither be read nor written.
  for (const char* name : {"/device.id", "/device.key"})
    Files::Write(other + name + "/inside", "in its place");
  Forget();
  Application::SetFolders(other, "");
  const std::string identifier = Device::Facts().identifier;
  EXPECT_EQ(identifier.size(), 16u);
  // The name can't be stored, so it is kept in memory: asking twice must not make a new one.
  EXPECT_EQ(Device::Facts().identifier, identifier);
  EXPECT_EQ(KeyStore::Reveal(hidden), std::nullopt);
  // A key held in memory still serves for what was protected in the same run.
  EXPECT_EQ(KeyStore::Reveal(KeyStore::Protect("new")), "new");
  EXPECT_EQ(Files::Read(other + "/device.key/inside"), "in its place");
}

}  // namespace
