#pragma once
// A small table of texts that survives the app: it lies in the preferences and, encrypted, in a file on the
// storage that all apps share. The file is there again after a new installation.
#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "engine/core/Routine.h"
#include "framework/base/values/Hashes.h"

namespace MirelStorage {

class AndroidStorageHandler {
 public:
  static constexpr const char* ReadExternalStoragePermission = "android.permission.READ_EXTERNAL_STORAGE";
  static constexpr const char* WriteExternalStoragePermission = "android.permission.WRITE_EXTERNAL_STORAGE";
  static constexpr float SaveInterval = 3;  // seconds
  static constexpr double CurrentSerializationVersion = 1;

  // The file's name is relative to the shared storage; without one the preferences alone keep the values.
  // Nothing is read before the first use.
  AndroidStorageHandler(const AESHasher::Key& encryptionKey, std::string fileName);
  ~AndroidStorageHandler();
  AndroidStorageHandler(const AndroidStorageHandler&) = delete;

  // Whether there is a file, too: asked once, at the first use.
  bool IsSupported();

  std::optional<std::string> ReadStringFromStore(const std::string& key);
  // The fallback also stands for a text that isn't of the type.
  double ReadDoubleFromStore(const std::string& key, double defaultValue);
  int ReadIntFromStore(const std::string& key, int defaultValue);
  bool ReadBoolFromStore(const std::string& key, bool defaultValue);
  int64_t ReadDateTimeFromStore(const std::string& key, int64_t defaultValue);  // see DateTimeUtil

  void SetStringInStore(const std::string& key, const std::string& value);
  void WriteDoubleToStore(const std::string& key, double value);
  void WriteIntToStore(const std::string& key, int value);
  void WriteBoolToStore(const std::string& key, bool value);
  void WriteDateTimeToStore(const std::string& key, int64_t dateTime);

  bool DeleteStringFromStore(const std::string& key);  // whether it was there
  bool StoreContainsKey(const std::string& key);

 private:
  void Initialize();
  void Load();
  void Save();
  engine::Routine SaveNowAndThen();

  AESHasher::Key m_EncryptionKey;
  std::string m_FileName, m_ExternalStorageFilePath;
  bool m_IsInitialized = false, m_IsSupported = false, m_IsFileDamaged = false;
  bool m_RequestStorageSave = false, m_SaveFailed = false;
  std::map<std::string, std::string> m_Storage;
  engine::Routine m_SaveRoutine;
};

}  // namespace MirelStorage
