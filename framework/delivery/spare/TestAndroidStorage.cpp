#include "framework/delivery/spare/TestAndroidStorage.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/base/system/AndroidPermissionUtil.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/delivery/spare/AndroidStorage.h"

using namespace engine;
using MirelUtils::AndroidPermissionUtil;
using MirelUtils::DateTimeUtil;

namespace MirelStorage {

static constexpr int64_t kDate = 1577840461001;  // 1 January 2020, 01:01:01.001

static const char* Permissions() {
  if (!AndroidPermissionUtil::IsPermissionGranted(AndroidStorageHandler::ReadExternalStoragePermission))
    return "Read permission not given";
  if (!AndroidPermissionUtil::IsPermissionGranted(AndroidStorageHandler::WriteExternalStoragePermission))
    return "Write permission not given";
  return "Permissions given";
}

static void CheckValues() {
  bool text = AndroidStorage::ReadStringFromStore("stringKey") == "foo";
  bool number = AndroidStorage::ReadDoubleFromStore("doubleKey", 0) == 48957.587;
  bool integer = AndroidStorage::ReadIntFromStore("intKey", 0) == 54893;
  bool flag = AndroidStorage::ReadBoolFromStore("boolKey", false);
  std::string read =
      DateTimeUtil::ToString(AndroidStorage::ReadDateTimeFromStore("dateTimeKey", DateTimeUtil::MinValue));
  std::string expected = DateTimeUtil::ToString(kDate);
  bool date = read == expected, passed = text && number && integer && flag && date;
  Log::Info(Format("ANDROIDSTORAGETEST Storage test passed: {0}", passed));
  if (!passed)
    Log::Info(
        Format("{0} {1} {2} {3} {4}\n{5}\n{6}\n{4}", text, number, integer, flag, date, read, expected));
}

void TestAndroidStorage::OnStart() {
  Log::Info(std::string("Android Storage: ") + Permissions());
  if (!AndroidStorage::IsSupported()) return Log::Info("Storage not supported");
  Log::Info(Format("ANDROIDSTORAGETEST Storage passes stringKeyTest: {0}",
                   AndroidStorage::StoreContainsKey("stringKey")));
  Log::Info(Format("ANDROIDSTORAGETEST Storage passes deletedKeyTest: {0}",
                   !AndroidStorage::StoreContainsKey("deletedKey")));
  CheckValues();
  AndroidStorage::SetStringInStore("stringKey", "foo");
  AndroidStorage::WriteDoubleToStore("doubleKey", 48957.587);
  AndroidStorage::WriteIntToStore("intKey", 54893);
  AndroidStorage::WriteBoolToStore("boolKey", true);
  AndroidStorage::WriteDateTimeToStore("dateTimeKey", kDate);
  AndroidStorage::WriteIntToStore("deletedKey", 150);
  AndroidStorage::DeleteStringFromStore("deletedKey");
}

}  // namespace MirelStorage
