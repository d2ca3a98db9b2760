#pragma once
// The app's own backup. Its file lies in a folder that only this app's identifier leads to.
#include "framework/delivery/spare/AndroidStorageHandler.h"

namespace MirelStorage {

class AndroidStorage {
 public:
  static constexpr const char* StorageFileNameFormat = "MirelPip/{0}/data/backup.dat";
  // The key comes from the private settings BACKUP_PASSWORD and BACKUP_SALT. Without them there is no file:
  // the preferences alone keep the values.
  static AndroidStorageHandler& Handler();

  static bool IsSupported() { return Handler().IsSupported(); }
  static std::optional<std::string> ReadStringFromStore(const std::string& key) {
    return Handler().ReadStringFromStore(key);
  }
  static double ReadDoubleFromStore(const std::string& key, double defaultValue) {
    return Handler().ReadDoubleFromStore(key, defaultValue);
  }
  static int ReadIntFromStore(const std::string& key, int defaultValue) {
    return Handler().ReadIntFromStore(key, defaultValue);
  }
  static bool ReadBoolFromStore(const std::string& key, bool defaultValue) {
    return Handler().ReadBoolFromStore(key, defaultValue);
  }
  static int64_t ReadDateTimeFromStore(const std::string& key, int64_t defaultValue) {
    return Handler().ReadDateTimeFromStore(key, defaultValue);
  }
  static void SetStringInStore(const std::string& key, const std::string& value) {
    Handler().SetStringInStore(key, value);
  }
  static void WriteDoubleToStore(const std::string& key, double value) {
    Handler().WriteDoubleToStore(key, value);
  }
  static void WriteIntToStore(const std::string& key, int value) { Handler().WriteIntToStore(key, value); }
  static void WriteBoolToStore(const std::string& key, bool value) { Handler().WriteBoolToStore(key, value); }
  static void WriteDateTimeToStore(const std::string& key, int64_t value) {
    Handler().WriteDateTimeToStore(key, value);
  }
  static bool DeleteStringFromStore(const std::string& key) { return Handler().DeleteStringFromStore(key); }
  static bool StoreContainsKey(const std::string& key) { return Handler().StoreContainsKey(key); }
};

}  // namespace MirelStorage
