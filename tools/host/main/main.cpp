// Runs the app with its modules on a host, or the host alone.
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>

#include "tools/host/services/Accounts.h"
#include "tools/host/services/Counting.h"
#include "tools/host/services/Delivery.h"
#include "tools/host/services/Reports.h"
#include "tools/host/services/Store.h"

static constexpr const char* kHelp =
    "host [OPTIONS] [APP [ITS OPTIONS]]\n"
    "  --fault ADDRESS=WHAT   what goes wrong with answers whose address holds the text: a status like 503,\n"
    "                         cut70 (per cent), slow4 (seconds), hold or wrong; 503x2 happens twice\n"
    "  --serve WHAT           what the services answer: update=9.0.0 (the newest version of the app),\n"
    "                         account=yes (everybody needs one), abtest=NAME=VALUE, portfolio=NAME,\n"
    "                         member=MAIL:PASSWORD, passcode=123456, expire=yes (all sign-ins),\n"
    "                         go=50 (so many per cent of what is on hold)\n"
    "  --country DE           where the region look-up says that the app is\n"
    "  --port 8000            any that is free, if there is none\n"
    "  --secure               speaks HTTPS, with a certificate of its own that the app trusts\n"
    "  --untrusted            the same, but the app doesn't know the certificate\n";

static int Run(std::vector<std::string> command) {
  std::vector<char*> arguments;
  // The pointers lead into the strings of command, which must stay unchanged until execv has read
  // them.
  for (std::string& argument : command) arguments.push_back(argument.data());
  arguments.push_back(nullptr);
  pid_t app = fork();
  if (app == 0) {
    prctl(PR_SET_PDEATHSIG, SIGTERM);  // it ends with its host
    // execv doesn't search PATH, so the app has to be given as a path. It returns only on failure.
    execv(arguments[0], arguments.data());
    std::perror(arguments[0]);
    // Not exit, which would flush the host's copied buffers and run its clean-up a second time in
    // the child.
    _exit(127);
  }
  // This has to follow the fork: an ignored signal stays ignored through execv, and Ctrl+C would
  // no longer end the app.
  std::signal(SIGINT, SIG_IGN);  // the app gets it, too, and ends first
  int status = 0;
  waitpid(app, &status, 0);
  // The app's own exit code is passed on; an end by a signal becomes 1.
  return WIFEXITED(status) ? WEXITSTATUS(status) : 1;
}

// Whom the app trusts instead of all others.
static void Trust(const std::string& certificate, const std::filesystem::path& file) {
  std::ofstream(file) << certificate;
  // The app inherits the environment, so this has to happen before Run. The file is already closed
  // by then, as the stream lived only for its statement.
  setenv("SSL_CERT_FILE", file.c_str(), 1);
}

int main(int argc, char** argv) {
  try {
    // Two levels above the program, so the folders are found from any working directory.
    auto built = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
    std::string content = built / "content", light = built / "light-content";
    host::Delivery delivery{content};
    std::vector<host::Fault> faults;
    std::vector<std::string> choices;
    std::vector<std::string> command;
    int port = 0;
    bool secure = false, trusted = true;
    // The host's own options count even behind APP. There, --help and options unknown to the host
    // go to the app.
    for (int i = 1; i < argc; ++i) {
      std::string name = argv[i];
      bool own = name == "--fault" || name == "--serve" || name == "--country" || name == "--port";
      if (own && i + 1 == argc) throw std::invalid_argument(name + " needs a value.");
      if (name == "--fault")
        faults.push_back(host::Fault::Parse(argv[++i]));
      else if (name == "--serve")
        choices.push_back(argv[++i]);
      else if (name == "--country")
        delivery.country = argv[++i];
      else if (name == "--port")
        port = std::stoi(argv[++i]);
      else if (name == "--secure" || name == "--untrusted")
        secure = true, trusted = name == "--secure";
      else if (command.empty() && name == "--help")
        return std::printf("%s", kHelp), 0;
      else if (command.empty() && name.starts_with("-"))
        throw std::invalid_argument("There is no option \"" + name + "\".");
      else
        command.push_back(name);
    }
    host::Host host(port, secure);
    if (secure && trusted) Trust(host.Certificate(), built / "host.pem");
    host::AddDelivery(host, delivery);
    host::AddStore(host);
    host::AddAccounts(host);
    host::AddReports(host);
    host::AddCounting(host);
    for (const host::Fault& fault : faults) host.Add(fault);
    for (const std::string& choice : choices) host.Choose(choice);
    host::WriteLightContent(content, light);
    host.Start();
    command.insert(command.end(), {"--content", light, "--services", host.Address()});
    // Four words were just added, so more than four means that an app was named.
    if (command.size() > 4) return Run(command);
    std::printf("Start the app with --content %s --services %s\n", light.c_str(), host.Address().c_str());
    // pause may never return, and a piped stdout would keep the line in its buffer.
    std::fflush(stdout);
    pause();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
  }
}
