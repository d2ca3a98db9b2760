/*
 * Serves one JSON document at /config/flow, which the host's choices can change while it runs.
 * AddStore makes a single Answer that the choices and the GET handler share, and each of them
 * takes its mutex before touching the JSON. Bug reports go through a handler of their own that
 * uses none of this state.
 */
#include "tools/host/services/Store.h"

#include <httplib.h>

#include <array>
#include <charconv>
#include <cstdio>
#include <mutex>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace host {

using nlohmann::json;

namespace {

struct Answer {
  std::mutex access;
  json flow{{"settings", {{"forceAccountCreation", false}}},
            {"updateVersion", {{"major", 0}, {"minor", 0}, {"build", 0}}},
            {"abTests", {{"tests", json::array()}}},
            {"portfolioConfig", {{"activePortfolioId", ""}}}};
};

// Needs three numbers: from_chars fails on an empty range, so "9.1" throws at the third. Whatever
// follows the third is ignored.
json Version(const std::string& text) {
  std::array<int, 3> numbers{};
  const char *at = text.data(), *end = at + text.size();
  for (int& number : numbers) {
    auto [next, error] = std::from_chars(at, end, number);
    if (error != std::errc()) throw std::invalid_argument("\"" + text + "\" is no version like 9.0.0.");
    at = next == end ? next : next + 1;
  }
  return {{"major", numbers[0]}, {"minor", numbers[1]}, {"build", numbers[2]}};
}

// Every device falls into the first group.
json Test(const std::string& text) {
  // Splits at the first equals sign, so a value may hold more of them: a=b=c gives the name a and
  // the value b=c.
  size_t equals = text.find('=');
  if (equals == std::string::npos) throw std::invalid_argument("An A/B test looks like abtest=NAME=VALUE.");
  json none{{"weight", 0}, {"value", ""}}, all{{"weight", 1}, {"value", text.substr(equals + 1)}};
  return {{"enabled", true}, {"name", text.substr(0, equals)}, {"A", all}, {"B", none}, {"C", none},
          {"D", none}};
}

// Whoever develops the app wants to see what arrived.
void TakeBugReport(const httplib::Request& request, httplib::Response& response) {
  bool isReport = json::accept(request.body);
  std::printf("[Host] A bug report of %zu bytes\n", request.body.size());
  json answer{
      {"status", isReport ? 1 : 0}, {"errorTitle", isReport ? "" : "Unreadable"}, {"errorDescription", ""}};
  response.set_content(answer.dump(), "application/json");
}

}  // namespace

void AddStore(Host& host) {
  // The lambdas hold copies of this pointer, which keep the Answer alive after AddStore returns.
  auto answer = std::make_shared<Answer>();
  auto offer = [&host, answer](const char* name, void (*change)(json & flow, const std::string& value)) {
    host.Offer(name, [answer, change](const std::string& value) {
      // The guard also lets go when Version or Test throws; the flow then keeps what it had.
      std::lock_guard lock(answer->access);
      change(answer->flow, value);
    });
  };
  offer("update", [](json& flow, const std::string& value) { flow["updateVersion"] = Version(value); });
  offer("account", [](json& flow, const std::string& value) {
    flow["settings"]["forceAccountCreation"] = value == "yes";
  });
  // Tests pile up, whereas the other choices replace their value.
  offer("abtest",
        [](json& flow, const std::string& value) { flow["abTests"]["tests"].push_back(Test(value)); });
  offer("portfolio",
        [](json& flow, const std::string& value) { flow["portfolioConfig"]["activePortfolioId"] = value; });
  host.Get("/config/flow", [answer](const httplib::Request&, httplib::Response& response) {
    std::lock_guard lock(answer->access);
    response.set_content(answer->flow.dump(), "application/json");
  });
  host.Post("/api/1.0/support/uploadConsoleLog", &TakeBugReport);
}

}  // namespace host
