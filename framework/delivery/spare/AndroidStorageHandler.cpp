#include "framework/delivery/spare/AndroidStorageHandler.h"

#include <algorithm>
#include <limits>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "framework/base/objects/Singleton.h"
#include "framework/base/system/AndroidPermissionUtil.h"
#include "framework/base/system/DeviceStorageUtil.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/base/values/JsonConvert.h"

using namespace engine;
using namespace MirelUtils;

namespace MirelStorage {

namespace {

// What saves run on.
class AndroidStorageSaveWatcher : public MirelCore::Singleton<AndroidStorageSaveWatcher> {
 public:
  static constexpr const char* kObjectName = "AndroidStorageSaveWatcher";
};

// What the file holds, encrypted.
struct SerializedJson {
  std::string createdAt;
  double version = AndroidStorageHandler::CurrentSerializationVersion;
  std::string data;  // the table, as JSON
  void Fields(FieldVisitor& f) { f("createdAt", createdAt), f("version", version), f("data", data); }
};

constexpr std::string_view kByteOrderMark = "\xef\xbb\xbf";

}  // namespace

AndroidStorageHandler::AndroidStorageHandler(const AESHasher::Key& encryptionKey, std::string fileName)
    : m_EncryptionKey(encryptionKey), m_FileName(std::move(fileName)) {}
AndroidStorageHandler::~AndroidStorageHandler() { m_SaveRoutine.Stop(); }

// --- The file

void AndroidStorageHandler::Initialize() {
  if (m_IsInitialized) return;
  m_IsInitialized = true;
  m_IsSupported = !m_FileName.empty() &&
                  AndroidPermissionUtil::IsPermissionGranted(ReadExternalStoragePermission) &&
                  AndroidPermissionUtil::IsPermissionGranted(WriteExternalStoragePermission) &&
                  AndroidExternalStorageUtil::IsExternalStorageMounted();
  if (!m_IsSupported) return;
  m_ExternalStorageFilePath = AndroidExternalStorageUtil::GetExternalPublicDirectory() + "/" + m_FileName;
  Load();
  if (auto watcher = AndroidStorageSaveWatcher::Instance())
    m_SaveRoutine = watcher->StartRoutine(SaveNowAndThen());
}

void AndroidStorageHandler::Load() {
  try {
    std::optional<std::string> file = Files::Read(m_ExternalStorageFilePath);
    if (!file) return;
    std::string_view text = *file;
    if (text.starts_with(kByteOrderMark)) text.remove_prefix(kByteOrderMark.size());
    std::string json = AESHasher::Decrypt(m_EncryptionKey, text);
    std::replace(json.begin(), json.end(), '\0', ' ');
    std::string table = JsonConvert::DeserializeObject<SerializedJson>(json).data;
    if (!table.empty()) m_Storage = JsonConvert::DeserializeObject<std::map<std::string, std::string>>(table);
  } catch (const std::exception& e) {
    Log::Warning(std::string("The backup can't be read: ") + e.what());
    m_IsFileDamaged = true;
  }
  // The app may have ended before its last changes reached the file. The preferences have them.
  for (auto& [key, value] : m_Storage) {
    std::string newer = Preferences::GetString(key, value);
    if (newer == value) continue;
    value = newer;
    m_RequestStorageSave = true;
  }
}

Routine AndroidStorageHandler::SaveNowAndThen() {
  for (;;) {
    co_await UnscaledSeconds(SaveInterval);
    if (m_RequestStorageSave) Save();
  }
}

void AndroidStorageHandler::Save() {
  try {
    SerializedJson json;
    json.createdAt = DateTimeUtil::ToString(DateTimeUtil::Now());
    json.data = JsonConvert::SerializeObject(m_Storage);
    // Perhaps another password can read it.
    if (m_IsFileDamaged && Files::Exists(m_ExternalStorageFilePath))
      Files::PutAside(m_ExternalStorageFilePath);
    m_IsFileDamaged = false;
    Files::Write(m_ExternalStorageFilePath,
                 std::string(kByteOrderMark) +
                     AESHasher::Encrypt(m_EncryptionKey, JsonConvert::SerializeObject(json)));
    m_RequestStorageSave = m_SaveFailed = false;
  } catch (const std::exception& e) {
    // Tried again after the next interval; said once.
    if (!m_SaveFailed) Log::Warning(std::string("The backup can't be written: ") + e.what());
    m_SaveFailed = true;
  }
}

// --- The table

bool AndroidStorageHandler::IsSupported() {
  Initialize();
  return m_IsSupported;
}

bool AndroidStorageHandler::StoreContainsKey(const std::string& key) {
  Initialize();
  return m_Storage.contains(key) || Preferences::Has(key);
}

std::optional<std::string> AndroidStorageHandler::ReadStringFromStore(const std::string& key) {
  if (!StoreContainsKey(key)) return {};
  auto found = m_Storage.find(key);
  if (found != m_Storage.end()) return found->second;
  m_RequestStorageSave = true;
  return m_Storage[key] = Preferences::GetString(key);
}

void AndroidStorageHandler::SetStringInStore(const std::string& key, const std::string& value) {
  Initialize();
  m_Storage[key] = value;
  m_RequestStorageSave = true;
  Preferences::SetString(key, value);
  Preferences::Save();
}

bool AndroidStorageHandler::DeleteStringFromStore(const std::string& key) {
  bool found = StoreContainsKey(key);
  if (m_Storage.erase(key) > 0) m_RequestStorageSave = true;
  if (Preferences::Has(key)) {
    Preferences::Delete(key);
    Preferences::Save();
  }
  return found;
}

// --- Other types. Their texts are the same in every language.

double AndroidStorageHandler::ReadDoubleFromStore(const std::string& key, double defaultValue) {
  // Older files have a decimal comma where that is the custom.
  std::string text = Replace(ReadStringFromStore(key).value_or(""), ",", ".");
  double value = 0;
  return ParseFloat(text, value) ? value : defaultValue;
}

int AndroidStorageHandler::ReadIntFromStore(const std::string& key, int defaultValue) {
  int64_t value = 0;
  bool valid = ParseInt(ReadStringFromStore(key).value_or(""), value) && std::in_range<int>(value);
  return valid ? static_cast<int>(value) : defaultValue;
}

bool AndroidStorageHandler::ReadBoolFromStore(const std::string& key, bool defaultValue) {
  std::string text = ToLower(ReadStringFromStore(key).value_or(""));
  return text == "true" || (text != "false" && defaultValue);
}

int64_t AndroidStorageHandler::ReadDateTimeFromStore(const std::string& key, int64_t defaultValue) {
  std::optional<std::string> text = ReadStringFromStore(key);
  return text ? DateTimeUtil::ToDateTime(*text) : defaultValue;
}

void AndroidStorageHandler::WriteDoubleToStore(const std::string& key, double value) {
  SetStringInStore(key, FormatValue(value).ToText());
}
void AndroidStorageHandler::WriteIntToStore(const std::string& key, int value) {
  SetStringInStore(key, std::to_string(value));
}
void AndroidStorageHandler::WriteBoolToStore(const std::string& key, bool value) {
  SetStringInStore(key, FormatValue(value).ToText());
}
void AndroidStorageHandler::WriteDateTimeToStore(const std::string& key, int64_t dateTime) {
  SetStringInStore(key, DateTimeUtil::ToString(dateTime));
}

}  // namespace MirelStorage
