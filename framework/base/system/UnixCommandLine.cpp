#include "framework/base/system/UnixCommandLine.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

namespace MirelUtils {

static std::string& Collected() {
  static std::string results;
  return results;
}

const std::string& UnixCommandLine::Results() { return Collected(); }

static void Check(int error, const char* what) {
  if (error != 0) throw std::system_error(error, std::generic_category(), what);
}

static std::string ReadAll(int stream) {
  std::string text;
  char buffer[4096];
  for (;;) {
    ssize_t count = read(stream, buffer, sizeof(buffer));
    if (count > 0)
      text.append(buffer, static_cast<size_t>(count));
    else if (count == 0 || errno != EINTR)
      return text;
  }
}

std::string UnixCommandLine::RunProgram(const std::string& program,
                                        const std::vector<std::string>& arguments) {
  int ends[2];
  Check(pipe2(ends, O_CLOEXEC) == 0 ? 0 : errno, "A command could not be started");
  // Both streams go into one pipe, so that neither can fill up while the other is read.
  posix_spawn_file_actions_t streams;
  posix_spawn_file_actions_init(&streams);
  posix_spawn_file_actions_adddup2(&streams, ends[1], STDOUT_FILENO);
  posix_spawn_file_actions_adddup2(&streams, ends[1], STDERR_FILENO);
  std::vector<char*> texts{const_cast<char*>(program.c_str())};
  for (const std::string& argument : arguments) texts.push_back(const_cast<char*>(argument.c_str()));
  texts.push_back(nullptr);
  pid_t process = 0;
  int error = posix_spawnp(&process, texts[0], &streams, nullptr, texts.data(), environ);
  posix_spawn_file_actions_destroy(&streams);
  close(ends[1]);

  std::string& results = Collected();
  results = error == 0 ? ReadAll(ends[0]) : "";
  close(ends[0]);
  Check(error, "A command could not be started");
  while (waitpid(process, nullptr, 0) < 0 && errno == EINTR) {
  }
  std::erase(results, '\n');
  return results;
}

}  // namespace MirelUtils
