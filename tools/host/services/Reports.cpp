/*
 * Parses each posted body without exceptions, answers 400 unless it is an object with both kind
 * and stack, and prints the rest indented, flushed at once.
 */
#include "tools/host/services/Reports.h"

#include <httplib.h>

#include <cstdio>
#include <nlohmann/json.hpp>

namespace host {

void AddReports(Host& host) {
  host.Post("/errors", [](const httplib::Request& request, httplib::Response& response) {
    auto report = nlohmann::json::parse(request.body, nullptr, false);
    if (!report.is_object() || !report.contains("kind") || !report.contains("stack"))
      return void(response.status = 400);
    std::printf("[Host] An error report: %s\n", report.dump(2).c_str());
    std::fflush(stdout);
  });
}

}  // namespace host
