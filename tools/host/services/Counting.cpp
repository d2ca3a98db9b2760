#include "tools/host/services/Counting.h"

#include <httplib.h>

#include <cstdio>

namespace host {

void AddCounting(Host& host) {
  host.Post("/events", [](const httplib::Request& request, httplib::Response&) {
    std::printf("[Host] An event: %s\n", request.body.c_str());
    std::fflush(stdout);
  });
}

}  // namespace host
