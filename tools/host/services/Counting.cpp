/*
 * Prints posted events, flushed so that they show at once through a pipe, and answers invites with
 * a link.
 */
#include "tools/host/services/Counting.h"

#include <httplib.h>

#include <cstdio>

namespace host {

void AddCounting(Host& host) {
  host.Post("/events", [](const httplib::Request& request, httplib::Response&) {
    std::printf("[Host] An event: %s\n", request.body.c_str());
    std::fflush(stdout);
  });
  host.Get("/invite", [](const httplib::Request& request, httplib::Response& response) {
    // For "/invite?a=b" the link ends in "?a=b".
    response.set_content("https://www.example.com/vornalet" + request.target.substr(request.path.size()),
                         "text/plain");
  });
}

}  // namespace host
