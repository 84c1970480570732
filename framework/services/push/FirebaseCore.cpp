/*
 * Connects the game to the device's push messaging and brings its callbacks to the main thread.
 * `Initialize` starts a check of the dependencies, whose result sets the state and releases the
 * actions that were waiting for it. The fields need no lock, because they are only used on the
 * main thread.
 */
#include "framework/services/push/FirebaseCore.h"

#include "engine/core/Engine.h"
#include "framework/core/Format.h"
#include "framework/core/ServiceLocator.h"
#include "platform/push/IPushMessaging.h"

namespace framework {
namespace {

platform::IPushMessaging* FindPushMessaging() {
    return engine::Engine::Current().Find<platform::IPushMessaging>();
}

/// Wraps a handler so that it runs on the main thread. Push messaging calls it on another thread, perhaps
/// after the services have been destroyed, so only the engine is used here, which lives longer.
template <class TArgument>
std::function<void(const TArgument&)> OnMainThread(std::function<void(const TArgument&)> handler) {
    // An empty handler must stay empty: wrapped, it would look valid and throw when called.
    if (!handler) return nullptr;
    return [&engine = engine::Engine::Current(), handler = std::move(handler)](const TArgument& argument) {
        // The argument is copied, since the reference may no longer be valid when the task runs.
        engine.Post([handler, argument] { handler(argument); });
    };
}

}  // namespace

void FirebaseCore::Create(ServiceLocator& services) {
    // The object must be owned by a `shared_ptr`, otherwise `weak_from_this` in `Initialize`
    // yields nothing and the result of the check is lost.
    services.AddService<FirebaseCore>(
        std::make_shared<FirebaseCore>(services.Logger().GetWrapper("FIREBASE")));
}

FirebaseCore::FirebaseCore(std::unique_ptr<ILogger> logger) : _logger(std::move(logger)) {}

// Defined here because the header only declares `ILogger`, and deleting it needs the full type.
FirebaseCore::~FirebaseCore() = default;

void FirebaseCore::Initialize() {
    if (_isInitializing || _isInitialized) return;
    auto* const push = FindPushMessaging();
    // Neither flag is set in this case, so a later call tries again.
    if (!push) return _logger->Warning("no push messaging available on this device");
    _isInitializing = true;
    _logger->Info("initializing Firebase");
    // The weak pointer lets the service be destroyed while the check is running. The result is
    // then ignored.
    push->CheckAndFixDependencies(
        OnMainThread<platform::PushStatus>([self = weak_from_this()](platform::PushStatus status) {
            if (const auto core = self.lock()) core->OnDependenciesChecked(status);
        }));
}

void FirebaseCore::ExecuteWhenInitialized(std::function<void()> action) {
    if (_isInitialized) return action();
    _executeOnInitialize.push_back(std::move(action));
}

void FirebaseCore::EnableTokenRegistration() {
    if (auto* const push = FindPushMessaging()) push->EnableTokenRegistration();
}

void FirebaseCore::SetOnTokenReceived(TextHandler handler) {
    if (auto* const push = FindPushMessaging()) push->SetOnTokenReceived(OnMainThread(std::move(handler)));
}

void FirebaseCore::SetOnDynamicLinkReceived(TextHandler handler) {
    if (auto* const push = FindPushMessaging())
        push->SetOnDynamicLinkReceived(OnMainThread(std::move(handler)));
}

void FirebaseCore::OnDependenciesChecked(platform::PushStatus status) {
    // Cleared on failure as well, so that `Initialize` can be called again. The waiting actions
    // stay in the list for that attempt.
    _isInitializing = false;
    if (status != platform::PushStatus::Available)
        return _logger->Error(SafeFormat("Firebase initialization fails: {0}", engine::EnumName(status)));
    // Set before the actions run, so one that calls `ExecuteWhenInitialized` itself has its action
    // run at once instead of added to a list that is no longer processed.
    _isInitialized = true;
    _logger->Info("initialization success");
    // Post each action separately, so that an exception in one doesn't stop the others.
    for (auto& action : std::exchange(_executeOnInitialize, {}))
        engine::Engine::Current().Post(std::move(action));
}

}  // namespace framework
