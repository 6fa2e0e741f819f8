#pragma once

namespace runtime::movies {

// How much a movie may hold. A few bytes can mean billions of edges.
class Allowance {
public:
    // One edge, letter, tag or thing on show. False when there were too many.
    bool take()
    {
        ++_things;
        return !isSpent();
    }
    bool isSpent() const { return _things > MostThings; }

private:
    static constexpr int MostThings = 500'000; // a dense page has 20,000

    int _things = 0;
};

} // namespace runtime::movies
