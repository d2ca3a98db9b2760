#pragma once
// Plays the whole app by script, in a process and a data folder of its own.
#include <string>

class Play {
 public:
  // A new installation first finds a new module in a chest.
  static inline const std::string kOpenChest =
      "expect 12 [TreasureReveal] ChestIdleWaitingForInput\ntap 0.5,0.5\n";
  Play();  // an empty data folder: a new installation
  ~Play();
  // Before the first run: the preferences of somebody who knows the app, so that its menu introduces nothing.
  // `more` are further ones, as in JSON.
  void Prefer(const std::string& more = {}) const;
  // The log, with what went wrong at its end. The script's files land in Folder().
  std::string Run(const std::string& script, const std::string& options = {});
  std::string ReadFile(const std::string& name) const;
  const std::string& Folder() const { return folder_; }
  int exitCode = 0;

 private:
  std::string folder_;
};
