/*
 * Plays an account service whose data lives in memory. Serve wraps the function behind each route:
 * it locks the shared Accounts, sends the returned JSON and turns a thrown Refusal into an error
 * reply. Creating an account and the ways to log in all end in SignIn, which hands out an access
 * and a refresh token; later requests are matched to their member by looking up the token they
 * carry. Routes and choices hold the same Accounts through a shared_ptr, so a choice made while
 * the host runs affects the next request.
 */
#include "tools/host/services/Accounts.h"

#include <httplib.h>

#include <ctime>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

#include "framework/base/values/Hashes.h"

namespace host {

using httplib::Request;
using httplib::Response;
using nlohmann::json;

namespace {

struct Accounts {
  std::mutex access;
  std::map<std::string, std::string> passwords;                    // by e-mail address
  std::map<std::string, std::string> refreshTokens, accessTokens;  // whose they are
  std::set<std::string> passcodesSent;
  std::string passcode = "123456";
  // Counts sign-ins and page codes together, so that no token or code comes twice.
  int number = 0;

  json SignIn(const std::string& email);
  std::string Whose(const Request& request, const std::map<std::string, std::string>& tokens) const;
};

// Makes the URL form of Base64 that JWTs use: "-" and "_" for "+" and "/", and no "=" at the end,
// so "e30=" becomes "e30".
std::string Base64Url(const json& part) {
  std::string text = MirelStorage::Base64::Encode(part.dump());
  text.resize(text.find_last_not_of('=') + 1);
  for (char& c : text) c = c == '+' ? '-' : c == '/' ? '_' : c;
  return text;
}

json Accounts::SignIn(const std::string& email) {
  std::string id = std::to_string(++number);
  // Shaped like a JWT, but found again by its whole text. The times count from number, not from
  // the clock: the first sign-in has iat 1 and exp 3601. Nothing here compares them; a token ends
  // when it is erased from its map.
  std::string token = Base64Url({{"alg", "HS256"}, {"typ", "JWT"}, {"tok", "access"}}) + "." +
                      Base64Url({{"id", "account-of-" + email}, {"iat", number}, {"exp", number + 3600}}) +
                      ".sig" + id;
  accessTokens[token] = refreshTokens["refresh-" + id] = email;
  return {{"access_token", token}, {"refresh_token", "refresh-" + id}, {"expires_in", 3600}};
}

// Gives an empty text when the header has no "Bearer " or the token isn't in the map; callers
// refuse on that.
std::string Accounts::Whose(const Request& request, const std::map<std::string, std::string>& tokens) const {
  std::string sent = request.get_header_value("Authorization");
  auto found = sent.starts_with("Bearer ") ? tokens.find(sent.substr(7)) : tokens.end();
  return found == tokens.end() ? "" : found->second;
}

struct Refusal {
  int status;
  std::string error, message;
};

using Service = json (*)(Accounts&, const Request&, Response&);

// Answers JSON. What it throws is a refusal.
Host::Answer Serve(const std::shared_ptr<Accounts>& accounts, Service service) {
  return [=](const Request& request, Response& response) {
    // Held for the whole call, so the services need no lock of their own and mustn't take this
    // one: a second lock on the same thread would hang.
    std::lock_guard lock(accounts->access);
    try {
      // A service may set the status itself, as SendPasscode does; set_content leaves it alone.
      response.set_content(service(*accounts, request, response).dump(), "application/json");
    } catch (const Refusal& refusal) {
      response.status = refusal.status;
      json body{{"statusCode", refusal.status}, {"error", refusal.error}, {"message", refusal.message}};
      response.set_content(body.dump(), "application/json");
    } catch (const json::exception& wrong) {
      // The body was no JSON, or a field that at() asked for is missing or has the wrong type.
      response.status = 400;
      response.set_content(wrong.what(), "text/plain");
    }
  };
}

// Only the app itself may ask these.
json FromTheApp(const Request& request) {
  if (!request.get_header_value("Authorization").starts_with("Basic "))
    throw Refusal{401, "", "Who are you?"};
  // An empty body counts as {}, because json::parse would throw on it.
  return request.body.empty() ? json::object() : json::parse(request.body);
}
std::string Member(Accounts& accounts, const Request& request) {
  std::string email = accounts.Whose(request, accounts.accessTokens);
  // After the choice "expire" this is what the app meets, while its refresh tokens still work at
  // /auth/token.
  if (email.empty()) throw Refusal{401, "", "The token has expired."};
  return email;
}

json Create(Accounts& accounts, const Request& request, Response&) {
  json sent = FromTheApp(request);
  std::string email = sent.at("email"), password = sent.at("password");
  if (email.find('@') == std::string::npos)
    throw Refusal{422, "error:account.invalidEmail", "This is no e-mail address."};
  if (password.size() < 6)
    throw Refusal{422, "error:account.invalidPasswordFormat", "The password is too short."};
  // emplace doesn't touch an entry that exists, so a second try can't change the password.
  if (!accounts.passwords.emplace(email, password).second) throw Refusal{409, "", "There is an account."};
  return accounts.SignIn(email);
}

json LogIn(Accounts& accounts, const Request& request, Response&) {
  json sent = FromTheApp(request);
  auto account = accounts.passwords.find(sent.at("email"));
  if (account == accounts.passwords.end()) throw Refusal{403, "", "There is no such account."};
  if (account->second != sent.at("password").get<std::string>())
    throw Refusal{403, "", "That isn't the password."};
  return accounts.SignIn(account->first);
}

std::string InMinutes(int minutes) {
  std::time_t then = std::time(nullptr) + minutes * 60;
  std::tm time{};
  // UTC, as the Z in the text says. gmtime_r writes to our own tm, while gmtime shares one among
  // threads.
  gmtime_r(&then, &time);
  char text[32];
  std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%SZ", &time);
  return text;
}

json SendPasscode(Accounts& accounts, const Request& request, Response& response) {
  FromTheApp(request);
  std::string email = request.get_param_value("email");
  json format{{"number", true}, {"length", accounts.passcode.size()}, {"expiry_minutes", 15}};
  json reply{{"format", format}, {"expires_in", 900}, {"date_expiration", InMinutes(15)}};
  // No Refusal here: even with 403 the reply keeps its full body, with the format of the passcode.
  if (!accounts.passwords.contains(email))
    response.status = 403;
  else
    response.status = accounts.passcodesSent.insert(email).second ? 201 : 200;
  return reply;
}

json LogInByPasscode(Accounts& accounts, const Request& request, Response&) {
  json sent = FromTheApp(request);
  std::string email = sent.at("email");
  // The right passcode isn't enough: it must have been sent to this address before.
  if (!accounts.passcodesSent.contains(email) || accounts.passcode != sent.at("password").get<std::string>())
    throw Refusal{401, "", "That isn't the passcode."};
  // It works once; the next log-in needs another request to GET /auth/otp.
  accounts.passcodesSent.erase(email);
  return accounts.SignIn(email);
}

json LogInByToken(Accounts& accounts, const Request& request, Response&) {
  auto token = accounts.refreshTokens.find(FromTheApp(request).at("refresh_token"));
  if (token == accounts.refreshTokens.end()) throw Refusal{401, "", "The token isn't known."};
  // SignIn adds to the map that token points into. That is fine with std::map, where inserting
  // leaves iterators and references valid.
  return accounts.SignIn(token->second);
}

json NewToken(Accounts& accounts, const Request& request, Response&) {
  std::string email = accounts.Whose(request, accounts.refreshTokens);
  if (email.empty()) throw Refusal{401, "", "The token isn't known."};
  // Here a refresh token is used up, while /auth/sso leaves it in place. Whose has found it, so
  // the header surely begins with the 7 characters of "Bearer ".
  accounts.refreshTokens.erase(request.get_header_value("Authorization").substr(7));
  return accounts.SignIn(email);
}

json LogOut(Accounts& accounts, const Request& request, Response&) {
  std::string email = Member(accounts, request);
  // Ends all of the member's sign-ins, not just the one that asks.
  std::erase_if(accounts.accessTokens, [&](const auto& token) { return token.second == email; });
  std::erase_if(accounts.refreshTokens, [&](const auto& token) { return token.second == email; });
  return json::object();
}

json Profile(Accounts& accounts, const Request& request, Response&) {
  std::string email = Member(accounts, request);
  return {{"email", email}, {"id", "account-of-" + email}};
}
json PageCode(Accounts& accounts, const Request& request, Response&) {
  Member(accounts, request);
  return {{"code", "code" + std::to_string(++accounts.number)}};
}
json LoggedIn(Accounts& accounts, const Request& request, Response&) {
  Member(accounts, request);
  return {{"has_logged_in", true}};
}
// FromTheApp is called just for its refusals; what it returns is dropped.
json Help(Accounts&, const Request& request, Response&) { return FromTheApp(request), json::object(); }
json Message(Accounts&, const Request& request, Response&) {
  // The first part that is missing from the form is the one named in the reply.
  for (const char* part : {"issueType", "senderEmail", "notes", "devicelog.json", "productLine"})
    if (!request.has_file(part)) throw Refusal{422, "", std::string("There is no ") + part + "."};
  return json::object();
}

}  // namespace

void AddAccounts(Host& host) {
  auto accounts = std::make_shared<Accounts>();
  auto offer = [&host, accounts](const char* name, void (*choose)(Accounts&, const std::string&)) {
    host.Offer(name, [=](const std::string& value) {
      // A choice can arrive through /serve/ on a server thread while a service is at work.
      std::lock_guard lock(accounts->access);
      choose(*accounts, value);
    });
  };
  offer("member", [](Accounts& a, const std::string& value) {
    size_t colon = value.find(':');
    if (colon == std::string::npos) throw std::invalid_argument("A member looks like member=MAIL:PASSWORD.");
    // Unlike Create, this replaces the password of an account that exists.
    a.passwords[value.substr(0, colon)] = value.substr(colon + 1);
  });
  // Passcodes are compared at log-in, so the new one also holds for those already sent.
  offer("passcode", [](Accounts& a, const std::string& value) { a.passcode = value; });
  // The value isn't looked at. Refresh tokens stay, so the app can get a new access token.
  offer("expire", [](Accounts& a, const std::string&) { a.accessTokens.clear(); });

  auto get = [&](const char* path, Service service) { host.Get(path, Serve(accounts, service)); };
  auto post = [&](const char* path, Service service) { host.Post(path, Serve(accounts, service)); };
  post("/account", Create);
  post("/auth/login", LogIn);
  get("/auth/otp", SendPasscode);
  post("/auth/otp", LogInByPasscode);
  post("/auth/sso", LogInByToken);
  post("/auth/token", NewToken);
  post("/auth/logout", LogOut);
  get("/account", Profile);
  get("/account/change(email|password)", PageCode);
  get("/account/loggedin", LoggedIn);
  post("/account/forgotpassword", Help);
  post("/account/support/contactus", Message);
}

}  // namespace host
