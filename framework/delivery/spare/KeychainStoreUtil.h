#pragma once
// The secure store of another platform. There is none here: it takes nothing and has nothing.
#include <optional>
#include <string>

namespace MirelStorage {

class KeychainStoreUtil {
 public:
  using Text = const std::string&;
  static bool SetStringInKeychain(Text /*key*/, Text /*value*/, bool /*synchronized*/) { return false; }
  static std::optional<std::string> GetStringFromKeychain(Text /*key*/, bool /*synchronized*/) { return {}; }
  static bool KeychainContainsKey(Text /*key*/, bool /*synchronized*/) { return false; }
  static void DeleteStringFromKeychain(Text /*key*/, bool /*synchronized*/) {}

  static bool SetStringInSharedKeychain(Text, Text, Text /*service*/, Text /*group*/, bool) { return false; }
  static std::optional<std::string> GetStringFromSharedKeychain(Text, Text, Text, bool) { return {}; }
  static bool SharedKeychainContainsKey(Text, Text, Text, bool) { return false; }
  static void DeleteStringFromSharedKeychain(Text, Text, Text, bool) {}
  static void DeleteAllSharedKeychainItems(Text /*service*/, Text /*group*/) {}
};

}  // namespace MirelStorage
