#pragma once

#include "sample/server/Awards.h"
#include "sample/server/Wire.h"

#include <functional>
#include <map>
#include <memory>
#include <set>

struct TreasureConfig;

namespace sample {

class Player;

/// One feature of the game for one player: its state, and the answers to its requests.
/// It stands in its own source and registers itself there:
///
///     constexpr Answer<Mails> kAnswers[] = { { 55, &Mails::sendList }, { 56, &Mails::read } };
///     const RegisterFeature<Mails> kRegistration(kAnswers);
class Feature {
public:
    explicit Feature(Player& owner)
        : player(owner)
    {
    }
    Feature(const Feature&) = delete;
    Feature& operator=(const Feature&) = delete;
    virtual ~Feature() = default;

    /// The player has entered the game: tell what no request asks for.
    virtual void enter() { }
    /// Tell what lies and moves on a map (0 the world, 1 versus): after enter(), and each time that the player opens
    /// one.
    virtual void enterMap(int /*stage*/) { }
    /// Some time has gone by.
    virtual void tick() { }
    /// Keeps an award that belongs here, and lessens its count by what finds no room; false for all others.
    virtual bool take(AwardTriple&) { return false; }

    /// He has another name or another face: what is stored with them follows.
    virtual void renewOwner() { }
    /// Real money was paid for this. Its gold, VIP points and counters are booked already.
    virtual void bookPayment(const TreasureConfig&) { }
    /// The player has looked at the new things of a kind: 0 heroes, 1 items, 4 props.
    virtual void markSeen(int /*kind*/) { }

    // Answers that many requests share.
    void accept(const Request& request); // done; repeats the request's first number
    void refuse(const Request& request); // failed with code 1
    void refuseAward(const Request& request);
    void ignore(const Request&) { } // the client expects nothing

protected:
    /// Done, with numbers of its own.
    void succeed(const Request& request, int value, int extra = 0);
    /// Not done, with a code of that request's own.
    void fail(const Request& request, int code);

    Player& player;
};

template <class F> struct Answer {
    int requestId;
    void (F::*answer)(const Request&);
};

using Answers = std::map<int, std::function<void(const Request&)>>;
using FeatureMaker = std::function<std::unique_ptr<Feature>(Player&, Answers&)>;

std::vector<FeatureMaker>& featureMakers();
/// Every request id that some feature answers, or ignores on purpose.
std::set<int>& answeredRequests();
/// Stops the program when another feature answers this request already.
void registerRequest(int id);

template <class F> struct RegisterFeature {
    /// One that only tells, and answers nothing.
    RegisterFeature()
    {
        featureMakers().push_back([](Player& player, Answers&) { return std::make_unique<F>(player); });
    }
    template <size_t N> explicit RegisterFeature(const Answer<F> (&table)[N])
    {
        for (const auto& [id, answer] : table)
            registerRequest(id);
        featureMakers().push_back([&table](Player& player, Answers& answers) {
            auto feature = std::make_unique<F>(player);
            for (const Answer<F>& entry : table)
                answers[entry.requestId]
                    = [one = feature.get(), answer = entry.answer](const Request& request) { (one->*answer)(request); };
            return feature;
        });
    }
};

} // namespace sample
