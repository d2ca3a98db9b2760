/*
 * Wraps the calls to the account service, from sign-up to sign-out and help, as operations on a
 * common base. A concrete class says in Describe which method, path and authorization its call
 * has; where an answer matters, ReadReply takes the text of a reply and ReadFailure the status and
 * text of a failure. Results for flows live in protected members of abstract parents, whose
 * getters a caller reads once the operation has ended. Sign-out differs: it replaces Start and
 * Cancel and has routines of its own.
 */
#pragma once
// What the app asks of the account service. The abstract classes are what flows see.
#include <vector>

#include "framework/parents/account/OneTimePasscodeResponseJson.h"
#include "framework/parents/account/server/AccountOperation.h"

namespace MirelStore {

// --- A new account

enum class AccountCreationOperationError {
  // Zero, so a member initialised with {} starts here. It is also the answer before the operation
  // has run, so None alone doesn't prove success: look at the state too.
  None,
  Unauthorized,
  EmailAlreadyExists,
  InvalidEmail,
  InvalidPassword
};

class IAccountCreationOperation : public AccountOperation {
 public:
  using AccountOperation::AccountOperation;
  AccountCreationOperationError RequestError() const { return m_RequestError; }
  // A reference into the operation: copy the text if it has to outlive it.
  const std::string& ErrorResponseText() const { return m_ErrorResponseText; }

 protected:
  AccountCreationOperationError m_RequestError{};
  std::string m_ErrorResponseText;
};

class AccountCreationOperation : public IAccountCreationOperation {
 public:
  // The base is built before the members, so config is moved up first. The strings are taken by
  // value and moved on, which spares temporaries a copy.
  AccountCreationOperation(std::string emailAddress, std::string password, Config config)
      : IAccountCreationOperation(std::move(config)),
        m_EmailAddress(std::move(emailAddress)),
        m_Password(std::move(password)) {}

 protected:
  Call Describe() const override;
  void ReadReply(const std::string& text) override;
  void ReadFailure(int64_t status, const std::string& text) override;

 private:
  void ReadRefusal(const std::string& text);
  std::string m_EmailAddress, m_Password;
};

// --- Sign-in

enum class AccountSignInOperationAuthType { Password, OneTimePasscode };
enum class AccountSignInOperationError { None, WrongInformation, InputValidationError, TooManyAttempts };

class IAccountSignInOperation : public AccountOperation {
 public:
  using AccountOperation::AccountOperation;
  AccountSignInOperationAuthType AuthType() const { return m_AuthType; }
  AccountSignInOperationError RequestError() const { return m_RequestError; }

 protected:
  // {} gives Password, the first enumerator, so a subclass that takes a passcode has to set this.
  AccountSignInOperationAuthType m_AuthType{};
  AccountSignInOperationError m_RequestError{};
};

class AccountSignInOperation : public IAccountSignInOperation {
 public:
  // One string holds either secret, and authType is what tells a password from a passcode, so the
  // two must be passed to match.
  AccountSignInOperation(std::string emailAddress, std::string passwordOrPasscode,
                         AccountSignInOperationAuthType authType, Config config);

 protected:
  Call Describe() const override;
  void ReadReply(const std::string& text) override;
  void ReadFailure(int64_t status, const std::string& text) override;

 private:
  std::string m_EmailAddress, m_PasswordOrPasscode;
};

enum class AccountSignInGetOneTimePasscodeOperationRequestError {
  None,
  UnknownEmailError,
  InputValidationError
};

// Has a passcode sent by e-mail.
class IAccountGetOneTimePasscodeOperation : public AccountOperation {
 public:
  using RequestErrorKind = AccountSignInGetOneTimePasscodeOperationRequestError;
  using AccountOperation::AccountOperation;
  const std::string& EmailAddress() const { return m_EmailAddress; }
  const OneTimePasscodeResponseJson& ResponseJson() const { return m_ResponseJson; }
  RequestErrorKind GetOneTimePasscodeOperationRequestError() const { return m_RequestError; }

 protected:
  // Kept in the abstract class so that a flow can read back for which address the passcode was
  // asked.
  std::string m_EmailAddress;
  OneTimePasscodeResponseJson m_ResponseJson;
  RequestErrorKind m_RequestError{};
};

class AccountGetOneTimePasscodeOperation : public IAccountGetOneTimePasscodeOperation {
 public:
  AccountGetOneTimePasscodeOperation(std::string emailAddress, Config config)
      : IAccountGetOneTimePasscodeOperation(std::move(config)) {
    // Assigned in the body because an initializer list can't name a member inherited from a base
    // class.
    m_EmailAddress = std::move(emailAddress);
  }

 protected:
  Call Describe() const override;
  void ReadReply(const std::string& text) override;
  void ReadFailure(int64_t status, const std::string& text) override;
  bool KeepsData() const override { return true; }
};

// --- Sign-in with the token of another app

enum class AccountSingleSignOnOperationError { None, BadToken, WrongInformation, InputValidationError };

class IAccountSingleSignOnOperation : public AccountOperation {
 public:
  using AccountOperation::AccountOperation;
  AccountSingleSignOnOperationError RequestError() const { return m_RequestError; }
  const std::string& ErrorResponseText() const { return m_ErrorResponseText; }
  // Empty until it is complete. They are nobody's yet.
  virtual std::string AccessToken() const { return IsComplete() ? m_AccessToken : ""; }
  // By value, unlike the getters above: the choice yields a temporary string, and a reference to
  // it would dangle.
  virtual std::string RefreshToken() const { return IsComplete() ? m_RefreshToken : ""; }

 protected:
  // A state other than Complete hides the tokens, even if they were already read. The error text
  // has no such guard.
  bool IsComplete() const { return m_State == OperationState::Complete; }
  AccountSingleSignOnOperationError m_RequestError{};
  std::string m_ErrorResponseText, m_AccessToken, m_RefreshToken;
};

class AccountSingleSignOnOperation : public IAccountSingleSignOnOperation {
 public:
  AccountSingleSignOnOperation(std::string sharedToken, Config config, float timeLimit)
      : IAccountSingleSignOnOperation(std::move(config)),
        m_SharedToken(std::move(sharedToken)),
        m_TimeLimit(timeLimit) {}

 protected:
  Call Describe() const override;
  void ReadReply(const std::string& text) override;
  void ReadFailure(int64_t status, const std::string& text) override;
  // The base takes a whole number while m_TimeLimit is a float, so the value is converted here and
  // not by the caller.
  int64_t TimeLimit() const override;

 private:
  std::string m_SharedToken;
  float m_TimeLimit;  // seconds; 0: as all others
};

// --- Sign-out. The tokens go, whatever the service says, and also when it says nothing.

class AccountSignOutOperation : public AccountOperation {
 public:
  using AccountOperation::AccountOperation;
  void Start() override;
  void Cancel() override;

 protected:
  // Bearer needs a token when the request is built. CreateRequest leaves out the Authorization
  // header for an empty one, so tokens deleted earlier would make this call anonymous.
  Call Describe() const override { return {"POST", "/auth/logout", AuthorizationType::Bearer, {}, {}}; }

 private:
  // A member coroutine holds just a pointer to this, so the operation must live until the routine
  // has ended.
  engine::Routine Run();
  engine::Routine SendOnce();
  void DeleteTokens();
};

// --- Help

class AccountResetPasswordOperation : public AccountOperation {
 public:
  // Neither ReadReply nor ReadFailure is overridden, so a caller learns no more than the base
  // shows.
  AccountResetPasswordOperation(std::string emailAddress, Config config)
      : AccountOperation(std::move(config)), m_EmailAddress(std::move(emailAddress)) {}

 protected:
  Call Describe() const override;

 private:
  std::string m_EmailAddress;
};

// A message to the makers, with the log of the device.
class AccountContactUsOperation : public AccountOperation {
 public:
  // Four strings in a row: the compiler won't notice swapped arguments.
  AccountContactUsOperation(std::string senderEmailAddress, std::string issueType, std::string name,
                            std::string notes, Config config);
  struct FormPart {
    // For example, "notes" with the value "Hello" and no file name is a plain field; with the file
    // name "log.json" it would be a file.
    std::string name, value, fileName;  // with a file name it is a file
  };
  // Handlers get the list by non-const reference and can add or change parts. The event is static,
  // so a handler serves each message and must be removed before what it captures dies.
  static inline engine::Event<std::vector<FormPart>&> OnContactUsRequest;
  static inline engine::Delegate<std::string()> CreateBugReport;  // as JSON

 protected:
  // No authorization, so signed-out parents can write too. Because of BodyType::Form,
  // CreateRequest sets no Content-Type.
  Call Describe() const override {
    return {"POST", "/account/support/contactus", AuthorizationType::None, {}, {}, BodyType::Form};
  }
  void Prepare(engine::WebRequest& request) override;

 private:
  std::string m_SenderEmailAddress, m_IssueType, m_Name, m_Notes;
};

// --- The account itself

class IAccountFetchInfoOperation : public AccountAuthOperation {
 public:
  using AccountAuthOperation::AccountAuthOperation;
  const std::string& AccountId() const { return m_AccountId; }
  const std::string& EmailAddress() const { return m_EmailAddress; }

 protected:
  // Both are empty until a reply has been read.
  std::string m_AccountId, m_EmailAddress;
};

class AccountFetchInfoOperation : public IAccountFetchInfoOperation {
 public:
  AccountFetchInfoOperation(Config config, float timeLimit)
      : IAccountFetchInfoOperation(std::move(config)), m_TimeLimit(timeLimit) {}

 protected:
  // The bearer token tells whose account is meant; the path carries no id.
  Call Describe() const override { return {"GET", "/account", AuthorizationType::Bearer, {}, {}}; }
  void ReadReply(const std::string& text) override;
  int64_t TimeLimit() const override;

 private:
  float m_TimeLimit;
};

// The address of a page of the service on which parents change something.
class AccountChangeOperation : public AccountAuthOperation {
 public:
  // The page is a path that begins with a slash, as it is appended to the server's address.
  AccountChangeOperation(std::string page, Config config)
      : AccountAuthOperation(std::move(config)), m_Page(std::move(page)) {}
  const std::string& Url() const { return m_Url; }

 protected:
  Call Describe() const override { return {"GET", m_Page, AuthorizationType::Bearer, {}, {}}; }
  void ReadReply(const std::string& text) override;
  // m_Url is empty until ReadReply has filled it. It is protected so that the subclasses can
  // return it under names of their own.
  std::string m_Page, m_Url;
};
class AccountChangeEmailOperation : public AccountChangeOperation {
 public:
  explicit AccountChangeEmailOperation(Config config)
      : AccountChangeOperation("/account/changeemail", std::move(config)) {}
  const std::string& ChangeEmailUrl() const { return m_Url; }
};
class AccountChangePasswordOperation : public AccountChangeOperation {
 public:
  explicit AccountChangePasswordOperation(Config config)
      : AccountChangeOperation("/account/changepassword", std::move(config)) {}
  // The same string as Url(), so it too is empty before the reply: check the state before opening
  // it.
  const std::string& ChangePasswordUrl() const { return m_Url; }
};

}  // namespace MirelStore
