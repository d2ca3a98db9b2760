/*
 * Starts the app with a link to the toy's menu entry, taps it open, then goes on with the test's
 * script. The exit code and the log are checked at once, while dumps stay in the folder of `play`.
 * Counting in them therefore makes sense only after a visit has written them.
 */
#include "tests/modules/ToyTest.h"

#include <algorithm>
#include <cctype>
#include <filesystem>

namespace fs = std::filesystem;

ToyTest::ToyTest(std::string toy) : toy_(std::move(toy)) { play.Prefer(); }

std::string ToyTest::Visit(const std::string& script, const std::string& options) {
  std::string link = toy_;
  // The link needs small letters, the log the toy's own spelling: Simmerly gives menu/simmerly.
  std::ranges::transform(link, link.begin(), [](unsigned char letter) { return std::tolower(letter); });
  std::string log =
      play.Run("expect 12 selected icon " + toy_ + "\nwait 1.5\ntap 0.6,0.8\nexpect 5 Navigate to " + toy_ +
                   "\nwait 1\n" +  // the menu fades
                   script,
               "--set link=vornalet://open?navigateto=menu/" + link + " " + options);
  EXPECT_EQ(play.exitCode, 0) << log;
  EXPECT_EQ(log.find("exception: "), log.npos) << log;
  EXPECT_EQ(log.find("error: "), log.npos) << log;
  return log;
}

int ToyTest::Count(const std::string& file, const std::string& part) const {
  std::string text = play.ReadFile(file);
  int count = 0;
  for (size_t at = 0; (at = text.find(part, at)) != text.npos; at += part.size()) ++count;
  return count;
}

std::string ToyTest::Kept(const std::string& name) const {
  // ReadFile wants the path from the play's folder on.
  for (const auto& file : fs::recursive_directory_iterator(play.Folder() + "/data"))
    if (file.path().filename() == name) return play.ReadFile(fs::relative(file.path(), play.Folder()));
  return {};
}
