#pragma once
// Where the laboratory says what has happened. It keeps what belongs to the latest event, and sends nothing.
#include <map>
#include <string>
#include <vector>

namespace Greenvat {

class Tracking {
 public:
  // Names and values by turns.
  static void SendEvent(const std::string& eventName, const std::vector<std::string>& keysAndValues = {});
  static const std::map<std::string, std::string>& Parameters() { return parameters_; }

 private:
  static inline std::map<std::string, std::string> parameters_;
};

}  // namespace Greenvat
