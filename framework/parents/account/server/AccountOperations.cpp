/*
 * Says for the single requests to the account service what is sent, what is taken from the reply
 * and which error a status stands for. AccountOperation does the sending: it calls Describe and
 * Prepare before the request, and ReadReply or ReadFailure after it. Sign-up and sign-in put the
 * new tokens into the shared config, where later requests find them; single sign-on keeps them in
 * the operation for its caller. Where callers need detail, m_RequestError refines m_Error.
 * Sign-out has a coroutine of its own, because it must delete the tokens even when the service
 * can't be reached.
 */
#include "framework/parents/account/server/AccountOperations.h"

#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "framework/base/values/DateTimeUtil.h"
#include "framework/base/values/Hashes.h"
#include "framework/base/values/HttpUtility.h"
#include "framework/base/values/JsonConvert.h"
#include "framework/parents/flows/services/CoroutineRunner.h"
#include "framework/parents/flows/services/StoreContext.h"

using namespace engine;
using MirelUtils::DateTimeUtil;
using MirelUtils::JsonConvert;

namespace MirelStore {

namespace {

// Takes the secret's place in the second copy of a body, the one that is meant for the log.
constexpr const char* kHidden = "****";

// Who signs in or up, and on which device.
struct CredentialsJson {
  // Callers fill this by position, so email and password must stay the first two. The rest then
  // take their defaults from the device, and the push token is empty.
  std::string email, password, locale = AccountWebServerConfig::DeviceLocale(),
                               device_name = AccountWebServerConfig::DeviceName(),
                               device_platform = AccountWebServerConfig::Platform(), device_push_token;
  void Fields(FieldVisitor& f) {
    f("email", email), f("password", password), f("locale", locale), f("device_name", device_name),
        f("device_platform", device_platform), f("device_push_token", device_push_token);
  }
};
struct SharedTokenJson {
  std::string refresh_token, locale = AccountWebServerConfig::DeviceLocale(),
                             device_name = AccountWebServerConfig::DeviceName(),
                             device_platform = AccountWebServerConfig::Platform(), device_push_token;
  void Fields(FieldVisitor& f) {
    f("refresh_token", refresh_token), f("locale", locale), f("device_name", device_name),
        f("device_platform", device_platform), f("device_push_token", device_push_token);
  }
};
struct EmailJson {
  std::string email;
  void Fields(FieldVisitor& f) { f("email", email); }
};

struct ErrorReply {
  std::string error, message;
  void Fields(FieldVisitor& f) { f("error", error), f("message", message); }
};
struct ProfileReply {
  std::string email, id;
  void Fields(FieldVisitor& f) { f("email", email), f("id", id); }
};
struct PageCodeReply {
  std::string code;
  void Fields(FieldVisitor& f) { f("code", code); }
};

// Both tokens are set after the text has been read. If reading throws, the old ones stay, and
// AccountOperation reports ResponseParsingFailed.
void SignIn(IAccountWebServerConfig& config, const std::string& text) {
  const TokenReply reply = TokenReply::Read(text);
  config.SetAccessToken(reply.access_token);
  config.SetRefreshToken(reply.refresh_token);
}

// Seconds to milliseconds: 2.5 becomes 2500. With zero or less the usual limit holds.
int64_t Limit(float seconds, int64_t usual) {
  return seconds > 0 ? static_cast<int64_t>(seconds * 1000) : usual;
}

}  // namespace

// --- A new account

AccountOperation::Call AccountCreationOperation::Describe() const {
  CredentialsJson sent{m_EmailAddress, m_Password}, logged{m_EmailAddress, kHidden};
  return {"POST", "/account", AuthorizationType::Basic, JsonConvert::SerializeObject(sent),
          JsonConvert::SerializeObject(logged)};
}
void AccountCreationOperation::ReadReply(const std::string& text) { SignIn(*m_WebServerConfig, text); }

void AccountCreationOperation::ReadFailure(int64_t status, const std::string& text) {
  Fail(status == 401 || status == 409 || status == 422 ? AccountOperationError::RequestError
                                                       : AccountOperationError::Unknown);
  if (status == 401) m_RequestError = AccountCreationOperationError::Unauthorized;
  if (status == 409) m_RequestError = AccountCreationOperationError::EmailAlreadyExists;
  if (status == 422) ReadRefusal(text);
}
void AccountCreationOperation::ReadRefusal(const std::string& text) {
  try {
    // When a 422 has an error text other than the two below, m_ErrorResponseText still gets the
    // message, but m_RequestError isn't changed.
    auto reply = JsonConvert::DeserializeObject<ErrorReply>(text);
    m_ErrorResponseText = reply.message;
    if (reply.error == "error:account.invalidPasswordFormat")
      m_RequestError = AccountCreationOperationError::InvalidPassword;
    if (reply.error == "error:account.invalidEmail")
      m_RequestError = AccountCreationOperationError::InvalidEmail;
  } catch (const std::exception&) {
    Fail(AccountOperationError::ResponseParsingFailed);
  }
}

// --- Sign-in

AccountSignInOperation::AccountSignInOperation(std::string emailAddress, std::string passwordOrPasscode,
                                               AccountSignInOperationAuthType authType, Config config)
    : IAccountSignInOperation(std::move(config)),
      m_EmailAddress(std::move(emailAddress)),
      m_PasswordOrPasscode(std::move(passwordOrPasscode)) {
  m_AuthType = authType;
}

AccountOperation::Call AccountSignInOperation::Describe() const {
  // A passcode travels under the key "password" as well; the path tells the service which of the
  // two it is. The logged copy has the key renamed, so that it fits both kinds.
  CredentialsJson sent{m_EmailAddress, m_PasswordOrPasscode}, logged{m_EmailAddress, kHidden};
  const char* path = m_AuthType == AccountSignInOperationAuthType::Password ? "/auth/login" : "/auth/otp";
  return {"POST", path, AuthorizationType::Basic, JsonConvert::SerializeObject(sent),
          Replace(JsonConvert::SerializeObject(logged), "\"password\"", "\"passwordOrPasscode\"")};
}
void AccountSignInOperation::ReadReply(const std::string& text) { SignIn(*m_WebServerConfig, text); }

void AccountSignInOperation::ReadFailure(int64_t status, const std::string&) {
  // A 401 for a password gives AuthorizationFailed with WrongInformation, a 401 for a passcode
  // gives RequestError with WrongInformation, and a 500 gives Unknown with None.
  bool isPasswordWrong = status == 401 && m_AuthType == AccountSignInOperationAuthType::Password;
  m_RequestError = status == 401 || status == 403 ? AccountSignInOperationError::WrongInformation
                   : status == 422                ? AccountSignInOperationError::InputValidationError
                   : status == 429                ? AccountSignInOperationError::TooManyAttempts
                                                  : AccountSignInOperationError::None;
  Fail(isPasswordWrong                                       ? AccountOperationError::AuthorizationFailed
       : m_RequestError != AccountSignInOperationError::None ? AccountOperationError::RequestError
                                                             : AccountOperationError::Unknown);
}

AccountOperation::Call AccountGetOneTimePasscodeOperation::Describe() const {
  // The address is encoded because a plus sign or an ampersand in it would change the query. There
  // is no body, so Send logs none, and ShownUrl keeps the address out of the log.
  return {"GET",
          "/auth/otp?email=" + MirelUtils::HttpUtility::UrlEncode(m_EmailAddress),
          AuthorizationType::Basic,
          {},
          {}};
}

// The screen has a place for each character of the code.
static OneTimePasscodeResponseJson ReadPasscodeReply(const std::string& text) {
  // The length comes from the service, so it is checked before a screen is laid out for it: 0 and
  // 33 throw, 1 and 32 pass.
  constexpr int kLongest = 32;
  auto reply = JsonConvert::DeserializeObject<OneTimePasscodeResponseJson>(text);
  if (reply.format.length < 1 || reply.format.length > kLongest)
    throw std::out_of_range("No code has this length.");
  return reply;
}

// 200: the code that was sent before still holds.
void AccountGetOneTimePasscodeOperation::ReadReply(const std::string& text) {
  m_ResponseJson = ReadPasscodeReply(text);
  // Must follow the line above, which replaces the whole struct. Read has stored m_ResponseCode by
  // then; another successful status leaves the flag false.
  m_ResponseJson.IsPreviousPasscodeStillValid = m_ResponseCode == 200;
}

// Somebody without an account sees the same as everybody else: the answer looks as if a code had been sent.
void AccountGetOneTimePasscodeOperation::ReadFailure(int64_t status, const std::string& text) {
  if (status != 403 && status != 422) return AccountOperation::ReadFailure(status, text);
  Fail(AccountOperationError::RequestError);
  m_RequestError =
      status == 403 ? RequestErrorKind::UnknownEmailError : RequestErrorKind::InputValidationError;
  if (status == 422) return;
  try {
    m_ResponseJson = ReadPasscodeReply(text);
    // Both expiry values are worked out from the format: 10 minutes give 600 for expires_in and a
    // date 600,000 milliseconds from now. The 64-bit type keeps the products from overflowing an
    // int.
    int64_t minutes = m_ResponseJson.format.expiry_minutes;
    m_ResponseJson.expires_in = static_cast<int>(minutes * 60);
    m_ResponseJson.date_expiration =
        DateTimeUtil::ToIso8601String(DateTimeUtil::UtcNow() + minutes * 60 * 1000);
  } catch (const std::exception&) {
    Fail(AccountOperationError::ResponseParsingFailed);
  }
}

// --- Sign-in with the token of another app

int64_t AccountSingleSignOnOperation::TimeLimit() const {
  // RunOperation asks for this once, at the start; changing m_TimeLimit later doesn't move the
  // deadline.
  return Limit(m_TimeLimit, AccountOperation::TimeLimit());
}

AccountOperation::Call AccountSingleSignOnOperation::Describe() const {
  std::string sent = JsonConvert::SerializeObject(SharedTokenJson{m_SharedToken});
  return {"POST", "/auth/sso", AuthorizationType::Basic, sent, sent};
}
void AccountSingleSignOnOperation::ReadReply(const std::string& text) {
  const TokenReply reply = TokenReply::Read(text);
  m_AccessToken = reply.access_token;
  m_RefreshToken = reply.refresh_token;
}

void AccountSingleSignOnOperation::ReadFailure(int64_t status, const std::string& text) {
  Warn(Format("AccountSingleSignOnOperation = error code {0}", status));
  m_RequestError = status == 401   ? AccountSingleSignOnOperationError::BadToken
                   : status == 403 ? AccountSingleSignOnOperationError::WrongInformation
                   : status == 422 ? AccountSingleSignOnOperationError::InputValidationError
                                   : AccountSingleSignOnOperationError::None;
  Fail(m_RequestError == AccountSingleSignOnOperationError::None ? AccountOperationError::Unknown
                                                                 : AccountOperationError::RequestError);
  if (status != 422) return;
  try {
    m_ErrorResponseText = JsonConvert::DeserializeObject<ErrorReply>(text).message;
  } catch (const std::exception&) {
    m_RequestError = AccountSingleSignOnOperationError::None;
    Fail(AccountOperationError::ResponseParsingFailed);
  }
}

// --- Sign-out

void AccountSignOutOperation::Start() {
  if (!m_WebServerConfig) {
    Log::Error("[AccountSignOutOperation][Error] WebServerConfig is null", StoreContext::Store());
    return Fail(AccountOperationError::Unknown);
  }
  RunOperation(Run());
  // Without a runner RunOperation fails at once and Run gets no turn, so the tokens are deleted
  // here.
  if (m_State == OperationState::Error && !CoroutineRunner::Instance()) DeleteTokens();
}

void AccountSignOutOperation::Cancel() {
  // The base class makes the same check, but DeleteTokens must be held back too: after a finished
  // sign-out the config may hold the tokens of a new sign-in. WatchDeadline also comes through
  // here, so a sign-out that takes too long still removes the tokens.
  if (m_State != OperationState::Running) return;
  AccountOperation::Cancel();
  DeleteTokens();
}

void AccountSignOutOperation::DeleteTokens() {
  m_WebServerConfig->SetAccessToken("");
  m_WebServerConfig->SetRefreshToken("");
}

Routine AccountSignOutOperation::Run() {
  m_RequestUrl = m_WebServerConfig->AccountApiServerUrl() + Describe().path;
  // Offline, nothing is sent and the tokens are deleted straight away.
  if (Device::Network() != Network::kNone) {
    co_await SendOnce();
    // SendOnce leaves m_State at Running after a 401, which allows one refresh and one more try.
    // If the refresh brings no token, m_Error stays and the sign-out ends as Error.
    if (m_State == OperationState::Running && m_Error == AccountOperationError::AuthorizationFailed) {
      m_WebServerConfig->FetchToken();
      while (m_WebServerConfig->IsFetchingToken()) co_await NextFrame();
      if (!m_WebServerConfig->AccessToken().empty()) co_await SendOnce();
    }
  }
  // After the time limit there may be tokens of somebody else.
  if (m_State != OperationState::Running) co_return;
  m_State = m_Error == AccountOperationError::None ? OperationState::Complete : OperationState::Error;
  // Also done after a refusal: the device is signed out whatever the service said.
  DeleteTokens();
}

Routine AccountSignOutOperation::SendOnce() {
  std::shared_ptr<WebRequest> request = AccountWebServerConfig::CreateRequest(
      m_RequestUrl, "POST", AuthorizationType::Bearer, m_WebServerConfig->AccessToken());
  request->Send();
  co_await request;
  // Unlike in Send, an answer after the time limit is dropped, so the Cancelled error stays.
  if (m_State != OperationState::Running) co_return;
  m_ResponseCode = request->Status();
  m_RequestResult = request->Text();
  m_Error = request->Succeeded()    ? AccountOperationError::None
            : m_ResponseCode == 401 ? AccountOperationError::AuthorizationFailed
                                    : AccountOperationError::Unknown;
}

// --- Help

AccountOperation::Call AccountResetPasswordOperation::Describe() const {
  std::string body = JsonConvert::SerializeObject(EmailJson{m_EmailAddress});
  return {"POST", "/account/forgotpassword", AuthorizationType::Basic, body, body};
}

AccountContactUsOperation::AccountContactUsOperation(std::string senderEmailAddress, std::string issueType,
                                                     std::string name, std::string notes, Config config)
    : AccountOperation(std::move(config)),
      m_SenderEmailAddress(std::move(senderEmailAddress)),
      m_IssueType(std::move(issueType)),
      m_Name(std::move(name)),
      m_Notes(std::move(notes)) {}

void AccountContactUsOperation::Prepare(WebRequest& request) {
  std::vector<FormPart> parts{{"issueType", Trim(m_IssueType), {}}};
  if (!m_Name.empty()) parts.push_back({"name", Trim(m_Name), {}});
  parts.push_back({"senderEmail", Trim(m_SenderEmailAddress), {}});
  parts.push_back({"notes", Trim(m_Notes), {}});
  // Without a CreateBugReport function the file is still sent, with an empty JSON object in it.
  parts.push_back({"devicelog.json", CreateBugReport ? CreateBugReport() : "{}", "devicelog.json"});
  parts.push_back({"productLine", AccountWebServerConfig::ProductLine(), {}});
  // Comes before the loop, which moves the values out of the parts.
  OnContactUsRequest(parts);
  LogState();
  for (FormPart& part : parts) {
    if (part.fileName.empty())
      request.AddPart(part.name, std::move(part.value));
    else
      request.AddFilePart(part.name, part.fileName, "application/octet-stream", std::move(part.value));
  }
}

// --- The account itself

int64_t AccountFetchInfoOperation::TimeLimit() const {
  return Limit(m_TimeLimit, AccountOperation::TimeLimit());
}
void AccountFetchInfoOperation::ReadReply(const std::string& text) {
  constexpr size_t kLongest = 320;
  auto reply = JsonConvert::DeserializeObject<ProfileReply>(text);
  // A longer address counts as an unreadable reply. The check stands before the assignments, so on
  // a throw m_EmailAddress and m_AccountId keep their old values.
  if (reply.email.size() > kLongest) throw std::length_error("No e-mail address is so long.");
  m_EmailAddress = reply.email;
  m_AccountId = reply.id;
}

void AccountChangeOperation::ReadReply(const std::string& text) {
  const std::string code = JsonConvert::DeserializeObject<PageCodeReply>(text).code;
  constexpr size_t kLongest = 1000;
  // An empty code would give an address that ends in a slash. The limit counts the code before
  // encoding, which can make it longer. On a throw m_Url stays as it was.
  if (code.empty() || code.size() > kLongest) throw std::length_error("No code has this length.");
  m_Url = m_WebServerConfig->AccountApiServerUrl() + m_Page + "/" + MirelUtils::HttpUtility::UrlEncode(code);
}

}  // namespace MirelStore
