#include "framework/delivery/spare/AndroidStorage.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "framework/base/system/PrivateSettings.h"

using namespace engine;
using MirelUtils::PrivateSettings;

namespace MirelStorage {

static AndroidStorageHandler* Make() {
  std::string password = PrivateSettings::Get("BACKUP_PASSWORD"), salt = PrivateSettings::Get("BACKUP_SALT");
  if (password.empty() || salt.empty()) {
    Log::Warning("No backup is written: its password or its salt isn't set.");
    return new AndroidStorageHandler({}, "");
  }
  return new AndroidStorageHandler(
      AESHasher::GetHashKey(password, salt),
      Format(AndroidStorage::StorageFileNameFormat, MD5Hash::Hash(Application::Who().identifier)));
}

// Lives as long as the app: the save routine may still hold it while everything else ends.
AndroidStorageHandler& AndroidStorage::Handler() {
  static AndroidStorageHandler& handler = *Make();
  return handler;
}

}  // namespace MirelStorage
