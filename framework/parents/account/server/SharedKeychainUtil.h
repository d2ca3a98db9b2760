#pragma once
// A token that all apps of the makers on this device can read: parents who have signed in to one of them need
// not do so again. The device keeps one record for all.
#include <string>

namespace MirelStore {

class SharedKeychainUtil {
 public:
  // Empty: there is none. Whichever app wrote it, the token is given.
  static std::string ReadAccountToken(const std::string& productLine = {});
  static void WriteAccountToken(const std::string& token, const std::string& productLine);
  static void DeleteAccountToken(const std::string& productLine);  // nothing without a product line

  struct AuthCacheJson;
};

}  // namespace MirelStore

namespace MirelContentProvider {

// Where the record lies. It can't be read without this device's key.
class ContentProviderUtil {
 public:
  static std::string FetchToken();
  static void InsertToken(const std::string& record);
  static void DeleteToken();
};

}  // namespace MirelContentProvider
