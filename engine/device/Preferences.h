#pragma once
// Small values that outlive the app, each under a text key and with its type. A value of one type reads as
// absent for the other types: it gives the fallback.
#include <string>

namespace engine {

class Preferences {
 public:
  static int GetInt(const std::string& key, int fallback = 0);
  static float GetFloat(const std::string& key, float fallback = 0);
  static std::string GetString(const std::string& key, const std::string& fallback = {});
  static void SetInt(const std::string& key, int value);
  static void SetFloat(const std::string& key, float value);  // every bit comes back
  static void SetString(const std::string& key, const std::string& value);
  static bool Has(const std::string& key);
  static void Delete(const std::string& key);
  static void DeleteAll();
  // Writes changes now. It also happens when the app pauses and when it quits. False when the file can't be
  // written: the changes are kept for the next try.
  static bool Save();
  static bool WasRefused();  // the last try wrote nothing

  // Reads the file, or its backup. Without both it is a new installation.
  static void Open(const std::string& path);
};

}  // namespace engine
