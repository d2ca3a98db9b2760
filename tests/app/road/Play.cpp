/*
 * Runs the app as a child process inside a temporary folder and hands back its output and exit
 * code. The folder outlives each run, so a second Run on the same object is a later start with the
 * same data. It goes with the object, so files have to be read before that.
 */
#include "tests/app/road/Play.h"

#include <sys/wait.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace fs = std::filesystem;

Play::Play() {
  std::string name = (fs::temp_directory_path() / "vornalet-XXXXXX").string();
  // mkdtemp writes the final letters into `name` itself, so `name` is the real folder once the
  // call has succeeded.
  folder_ = mkdtemp(name.data()) ? name : throw std::runtime_error("There is no place for " + name);
}

Play::~Play() { fs::remove_all(folder_); }

void Play::Prefer(const std::string& more) const {
  fs::create_directory(folder_ + "/data");
  std::ofstream(folder_ + "/data/preferences.json")
      << R"({"Mirel.Menu.IntroAnimationShownCounter": 1, "Mirel.Menu.ModuleRandomization.IsNew.Discovered.Wildmere": 1)"
      << (more.empty() ? "" : ", ") << more << "}";
}

std::string Play::Run(const std::string& script, const std::string& options) {
  // The stream is a temporary that closes at the end of this statement, so the script is complete
  // on disk before the app starts.
  std::ofstream(folder_ + "/script.play") << script << "\nquit\n";
  std::string command = "cd '" + folder_ +
                        "' && '" VORNALET
                        "' --headless --size 320x180 --data data --set seed=1 --play script.play " +
                        options + " 2>&1";
  FILE* run = popen(command.c_str(), "r");
  std::string log;
  char part[4096];
  for (size_t count; (count = fread(part, 1, sizeof(part), run)) > 0;) log.append(part, count);
  int status = pclose(run);
  // An app that ended by a signal has no exit status and gives -1, which no normal exit can give.
  exitCode = WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  return log;
}

std::string Play::ReadFile(const std::string& name) const {
  std::ostringstream text;
  // A file that can't be opened yields an empty string.
  text << std::ifstream(folder_ + "/" + name).rdbuf();
  return text.str();
}
