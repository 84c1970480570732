#include "framework/core/KnownSecrets.h"

#include <algorithm>
#include <atomic>
#include <mutex>
#include <shared_mutex>
#include <vector>

namespace framework {
namespace {

constexpr std::size_t SHORTEST = 8;
constexpr std::string_view STARS = "***";

std::shared_mutex sync;
/// Sorted by length, longest first: one secret may be part of another, which must be masked before it.
std::vector<std::string> secrets;
/// Lets logging skip the lock as long as there are no secrets.
std::atomic<bool> areThereAny = false;

}  // namespace

void KnownSecrets::Add(std::string_view secret) {
    if (secret.size() < SHORTEST) return;
    const std::unique_lock lock(sync);
    if (std::ranges::find(secrets, secret) != secrets.end()) return;
    secrets.emplace_back(secret);
    std::ranges::stable_sort(secrets, std::ranges::greater(), &std::string::size);
    areThereAny = true;
}

std::string KnownSecrets::Mask(std::string text) {
    if (!areThereAny) return text;
    const std::shared_lock lock(sync);
    for (const std::string& secret : secrets)
        for (std::size_t at = 0; (at = text.find(secret, at)) != std::string::npos; at += STARS.size())
            text.replace(at, secret.size(), STARS);
    return text;
}

}  // namespace framework
