/*
 * Runs sign-in through a provider and records the session both here and in the store that requests
 * read. Provider errors in sign-in and token updates are wrapped in AuthenticatorException with
 * the original inside. Disposal cancels a running sign-in through a linked token.
 */
#include "net/http/Authenticator.h"

namespace game::net {

Authenticator::Authenticator(Ref<IAuthenticationProvider> authenticationProvider,
                             Ref<ISessionStore> externalSessionStore)
    : _sessionStore(std::move(externalSessionStore)),
      _authenticationProvider(std::move(authenticationProvider)) {
    // Checks the member, as the parameter has already been moved from.
    if (!_sessionStore) _sessionStore = New<AuthenticateSessionStore>();
}

Task<ApiSession> Authenticator::Authenticate(CancellationToken cancellationToken, Ptr<Object> optionalData) {
    const auto token =
        CancellationTokenSource::Linked(_disposeCancellationTokenSource.Token(), cancellationToken);
    try {
        const auto session = co_await _authenticationProvider->Authenticate(token.Token(), optionalData);
        _session = session;
        _sessionStore->SetApiSession(session);
        co_return session;
    } catch (const OperationCanceledException&) {
        // Cancellation passes through unwrapped, so callers can tell it from a failed sign-in.
        throw;
    } catch (...) {
        const auto error = std::current_exception();
        throw AuthenticatorException(MessageOf(error), error);
    }
}

Task<> Authenticator::UpdateIDToken(std::string idToken, CancellationToken cancellationToken) {
    try {
        co_await _authenticationProvider->UpdateIDToken(std::move(idToken), cancellationToken);
    } catch (...) {
        const auto error = std::current_exception();
        throw AuthenticatorException(MessageOf(error), error);
    }
}

Task<> Authenticator::DeleteAuthenticationData() {
    co_await _authenticationProvider->DeleteAuthenticationData();
    // Reached only when the provider succeeded; if it throws, the session stays.
    _session.reset();
}

void Authenticator::Dispose() {
    _disposeCancellationTokenSource.Cancel();
    _session.reset();
}

}  // namespace game::net
