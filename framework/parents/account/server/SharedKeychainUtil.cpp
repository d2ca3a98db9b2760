/*
 * Keeps one sign-in record in the device's preferences, protected by its key store.
 * SharedKeychainUtil packs token and product line as JSON, and ContentProviderUtil protects that
 * text and stores it under a single key, so a write replaces whatever record was there.
 */
#include "framework/parents/account/server/SharedKeychainUtil.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/device/KeyStore.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/JsonConvert.h"
#include "framework/parents/flows/services/StoreContext.h"

using namespace engine;
using MirelContentProvider::ContentProviderUtil;
using MirelUtils::JsonConvert;

namespace MirelContentProvider {

static constexpr const char* kRecord = "Mirel.ContentProvider.SharedToken";

std::string ContentProviderUtil::FetchToken() {
  // When Reveal gives no value, the result is the same empty string that ReadAccountToken takes
  // for no record.
  return KeyStore::Reveal(Preferences::GetString(kRecord)).value_or("");
}
void ContentProviderUtil::InsertToken(const std::string& record) {
  Preferences::SetString(kRecord, KeyStore::Protect(record));
  Preferences::Save();
}
void ContentProviderUtil::DeleteToken() {
  Preferences::Delete(kRecord);
  Preferences::Save();
}

}  // namespace MirelContentProvider

namespace MirelStore {

struct SharedKeychainUtil::AuthCacheJson {
  std::string token, productLine;
  void Fields(FieldVisitor& f) { f("token", token), f("productLine", productLine); }
};

std::string SharedKeychainUtil::ReadAccountToken(const std::string&) {
  std::string record = ContentProviderUtil::FetchToken();
  if (record.empty()) return {};
  // A record that can't be parsed costs only the sign-in: the caller gets the empty token, as if
  // nobody had signed in.
  try {
    return JsonConvert::DeserializeObject<AuthCacheJson>(record).token;
  } catch (const std::exception& wrong) {
    Log::Warning("The shared sign-in can't be read: " + std::string(wrong.what()), StoreContext::Store());
    return {};
  }
}

void SharedKeychainUtil::WriteAccountToken(const std::string& token, const std::string& productLine) {
  ContentProviderUtil::InsertToken(JsonConvert::SerializeObject(AuthCacheJson{token, productLine}));
}
void SharedKeychainUtil::DeleteAccountToken(const std::string& productLine) {
  // The product line is not compared with the one in the record, so any non-empty name deletes it.
  if (!productLine.empty()) ContentProviderUtil::DeleteToken();
}

}  // namespace MirelStore
