#pragma once

#include <algorithm>
#include <map>
#include <set>
#include <vector>

namespace engine {

// Finds a tile for each place where several may be right: as many places as possible get one. What lies right
// already stays there, unless another place would go without.
template <class Tile>
class Matching {
public:
    void addPlace(std::vector<Tile> fitting, const Tile& present) // the best one first
    {
        if (std::ranges::find(fitting, present) != fitting.end())
            _places.emplace(present, _fitting.size());
        _fitting.push_back(std::move(fitting));
    }
    std::vector<Tile> solve() // one for each place; Tile() where none is left
    {
        const auto before = tiles();
        for (std::size_t place = 0; place < before.size(); ++place) {
            _tried.clear();
            if (before[place] == Tile())
                fill(place);
        }
        return tiles();
    }

private:
    std::vector<Tile> tiles() const
    {
        std::vector<Tile> tiles(_fitting.size());
        for (const auto& [tile, place] : _places)
            tiles[place] = tile;
        return tiles;
    }
    // With a free tile, or with one whose own place can take another.
    bool fill(std::size_t place)
    {
        const auto isFree = [this](const Tile& tile) {
            return !_places.contains(tile);
        };
        const auto canLeave = [this](const Tile& tile) {
            return _tried.insert(tile).second && fill(_places.at(tile));
        };
        const auto& fitting = _fitting[place];
        auto found = std::ranges::find_if(fitting, isFree);
        if (found == fitting.end())
            found = std::ranges::find_if(fitting, canLeave);
        if (found == fitting.end())
            return false;
        _places[*found] = place;
        return true;
    }

    std::vector<std::vector<Tile>> _fitting; // by place
    std::map<Tile, std::size_t> _places; // of the tiles that have one
    std::set<Tile> _tried;
};

} // namespace engine
