// What the backup keeps is there again, in the form that older files have.
#include <cstdlib>

#include "engine/core/Text.h"
#include "engine/device/Preferences.h"
#include "framework/base/system/UnixCommandLine.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/delivery/spare/AndroidStorage.h"
#include "framework/delivery/spare/TestAndroidStorage.h"
#include "tests/engine/device/DeviceTest.h"

using namespace engine;
using namespace MirelStorage;

namespace {

// Stores values through the backup handler and reads them back after the preferences were wiped,
// the file was damaged or a write failed. Values go to the preferences at once and to an encrypted
// file in the external folder some three seconds later, so the tests step frames to get past that
// delay. Clearing the preferences before reading shows that a value came from the file. The file
// can be used after the permission has been granted, which the fixture does before each test.
class BackupTest : public DeviceTest {
 protected:
  void SetUp() override {
    DeviceTest::SetUp();
    Allow();
    file = Application::Where().external + "/Some/backup.dat";
  }
  static void Allow() {
    Device::Ask(AndroidStorageHandler::WriteExternalStoragePermission,
                [](bool) {});  // brings the other one along
    // The answer to the question comes with a frame; the lines logged until then are taken away,
    // so that tests find their own.
    Frames(1);
    Logged();
  }
  // The same password gives the same key, so a store opened later can read what an earlier one
  // wrote.
  static AndroidStorageHandler Open(const std::string& password = "p") {
    return {AESHasher::GetHashKey(password, "s"), "Some/backup.dat"};
  }
  // After a new installation on the same device.
  static void Reinstall() {
    // The external file stays. The permission has to be asked for again before a store can reach
    // it.
    Preferences::DeleteAll();
    Allow();
  }
  std::string file;
};

TEST_F(BackupTest, ValuesOfEveryTypeSurviveANewInstallation) {
  {
    AndroidStorageHandler store = Open();
    store.SetStringInStore("text", "Grüße \"x\"");
    store.WriteDoubleToStore("double", 1.5);
    store.WriteIntToStore("int", -7);
    store.WriteBoolToStore("bool", true);
    store.WriteDateTimeToStore("date", 86400000);
    store.SetStringInStore("gone", "x");
    EXPECT_TRUE(store.DeleteStringFromStore("gone"));
    // Changes are gathered for about three seconds: after 170 frames there is no file yet, and by
    // frame 190 it must be written, since the preferences are wiped next.
    Frames(170);
    EXPECT_FALSE(Files::Exists(file));
    Frames(20);
  }
  Reinstall();
  AndroidStorageHandler store = Open();
  EXPECT_EQ(store.ReadStringFromStore("text"), "Grüße \"x\"");
  EXPECT_EQ(store.ReadDoubleFromStore("double", 0), 1.5);
  EXPECT_EQ(store.ReadIntFromStore("int", 0), -7);
  EXPECT_TRUE(store.ReadBoolFromStore("bool", false));
  EXPECT_EQ(store.ReadDateTimeFromStore("date", 0), 86400000);
  EXPECT_EQ(store.ReadStringFromStore("gone"), std::nullopt);
  // Of another type, or none.
  EXPECT_EQ(store.ReadIntFromStore("double", 4), 4);
  // The text can't be read as a bool, so the given default of true comes back.
  EXPECT_TRUE(store.ReadBoolFromStore("text", true));
  // Dates differ from the other types: text that is no date gives MinValue and not the default,
  // which is kept for a missing key.
  EXPECT_EQ(store.ReadDateTimeFromStore("text", 5), MirelUtils::DateTimeUtil::MinValue);
  EXPECT_EQ(store.ReadDateTimeFromStore("none", 5), 5);
  store.SetStringInStore("double", "2,25");  // as older files have it in some languages
  EXPECT_EQ(store.ReadDoubleFromStore("double", 0), 2.25);
}

TEST_F(BackupTest, WithoutPermissionThePreferencesKeepTheValuesForLater) {
  // Takes back the permission that the fixture got.
  Preferences::DeleteAll();
  {
    AndroidStorageHandler store = Open();
    EXPECT_FALSE(store.IsSupported());
    store.SetStringInStore("key", "value");
    EXPECT_EQ(store.ReadStringFromStore("key"), "value");
    // Well beyond the delay after which a permitted store would have written its file.
    Frames(300);
    EXPECT_FALSE(Files::Exists(file));
  }
  Allow();
  {
    AndroidStorageHandler store = Open();
    EXPECT_EQ(store.ReadStringFromStore("key"), "value");
    // The value came from the preferences and is now carried over into the file; the new
    // installation below proves it, as it leaves nothing but the file.
    Frames(190);
  }
  Reinstall();
  EXPECT_EQ(Open().ReadStringFromStore("key"), "value");
}

TEST_F(BackupTest, ADamagedFileIsReplacedButKeptAside) {
  Files::Write(file, "no backup");
  AndroidStorageHandler store = Open();
  EXPECT_FALSE(store.StoreContainsKey("key"));
  store.SetStringInStore("key", "value");
  Frames(190);
  EXPECT_EQ(Files::Read(file + ".damaged"), "no backup");
  {
    AndroidStorageHandler stranger = Open("other");  // another password reads nothing, and harms nothing
    // Otherwise the value would be found in the preferences, whatever the password.
    Preferences::Delete("key");
    EXPECT_EQ(stranger.ReadStringFromStore("key"), std::nullopt);
  }
  // The right password still finds the value, so the stranger has neither replaced the file nor
  // moved it aside.
  EXPECT_EQ(Open().ReadStringFromStore("key"), "value");
}

TEST_F(BackupTest, AFailedWriteIsTriedAgain) {
  AndroidStorageHandler store = Open();
  store.SetStringInStore("key", "value");
  std::string folder = Application::Where().external + "/Some";
  // A file that bears the folder's name makes it impossible to create anything beneath it.
  Files::Write(folder, "a file where the folder should be");
  Frames(400);
  EXPECT_EQ(lines.back().rfind("The backup can't be written: ", 0), 0u);
  Files::Delete(folder);
  // No value is changed here, so the store has to try again by itself.
  Frames(200);
  EXPECT_TRUE(Files::Exists(file));
}

TEST_F(BackupTest, ChangesThatMissedTheFileComeFromThePreferences) {
  {
    AndroidStorageHandler store = Open();
    store.SetStringInStore("key", "old");
    Frames(190);
    // No frame follows this change, so the delayed write doesn't get its turn. On opening, the
    // newer value in the preferences has to win over the old one in the file.
    store.SetStringInStore("key", "new");  // the app is killed now
  }
  EXPECT_EQ(Open().ReadStringFromStore("key"), "new");
}

TEST_F(BackupTest, TheAppsOwnFileCanBeReadByTheUsualTools) {
  // Password and salt are read from the environment, so they have to be set before the component
  // starts.
  setenv("VORNALET_BACKUP_PASSWORD", std::string(40, 'A').c_str(), 1);
  setenv("VORNALET_BACKUP_SALT", std::string(40, 'B').c_str(), 1);
  Application::SetIdentity({"com.example.vornalet", "Vornalet", "1"});
  SceneObject::Create("first")->Add<TestAndroidStorage>();
  // The first run finds nothing stored and says False, but leaves its values for the second.
  Frames(1);
  EXPECT_NE(Logged().find("Storage test passed: False"), std::string::npos);
  Frames(240);
  std::string path =
      Application::Where().external + "/MirelPip/8e3dab31f67762003c137957e8cfb9eb/data/backup.dat";
  const std::string key = "2344d17fc28b456fd5f5ea32aa4d18b4";
  // The first three bytes aren't part of the base64 text and are skipped. The key serves as the
  // initial vector too, and the plain text is filled up with zero bytes, which is why openssl is
  // told of no padding and tr removes them.
  std::string plain = MirelUtils::UnixCommandLine::Run(
      "tail -c +4 '" + path + "' | base64 -d | openssl enc -d -aes-128-cbc -nopad -K " + key + " -iv " + key +
      " | tr -d '\\0'");
  EXPECT_EQ(plain.substr(0, 14), "{\"createdAt\":\"");
  // The time of creation differs from run to run. It takes the 20 characters after the first 14,
  // so the comparison goes on at 34.
  EXPECT_EQ(plain.substr(34),
            R"(","version":1.0,"data":"{\"boolKey\":\"True\",\"dateTimeKey\":\"2020-01-01 01:01:01Z\",)"
            R"(\"doubleKey\":\"48957.587\",\"intKey\":\"54893\",\"stringKey\":\"foo\"}"})");
  SceneObject::Create("second")->Add<TestAndroidStorage>();
  Frames(1);
  EXPECT_NE(Logged().find("Storage test passed: True"), std::string::npos);
}

}  // namespace
