#pragma once
// A file that plays the app, a step a line: taps, waits, pictures, and what the log has to say by when.
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

// "menu.play:12: tap Door: there is no active object of that name"
class PlayError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

class PlayScript {
 public:
  // Checks every line, and begins to listen to the log. Throws PlayError.
  static PlayScript Read(const std::string& file);

  // Where the app is to be started again, with the data that it has written.
  struct Restart {
    int line = 0;                       // the script goes on after it
    bool killed = false;                // without a chance to save
    std::vector<std::string> settings;  // what the script made the device report: "network=none"
  };
  // `frame` runs one frame. Begins after a line. Ends early when the app quits. Throws PlayError when a step
  // can't be done.
  std::optional<Restart> Run(void (*frame)(), int after = 0) const;

 private:
  struct Step {
    int line = 0;
    std::string text;  // the whole line, for messages
    std::string command;
    int finger = 0;
    double seconds = 0;
    bool mayFail = false;  // "try press Door"
    std::string target;    // a point, a file, a text of the log
  };
  static Step Parse(const std::string& text);
  std::string file_;
  std::vector<Step> steps_;
  std::shared_ptr<class LogWatch> log_;

  friend class Playing;
};

}  // namespace engine
