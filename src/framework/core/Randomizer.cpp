/*
 * Draws whole numbers from a range through the world's random source. The checked draw throws once
 * the range is used up and otherwise redraws until it meets a number that is not yet in the list
 * of those asked; it then lists the number and lowers the count left, and Reset undoes both. The
 * other draws of a Randomizer note just the last number, which GetSemi avoids.
 */
#include "framework/core/Randomizer.h"

#include <numeric>
#include <stdexcept>

#include "engine/core/Text.h"
#include "engine/core/World.h"

namespace Framework::Utility {
namespace {
const std::string kExhausted =
    "You have generated all numbers between min and max, call reset if you want to begin again.";
}

NumberRange::NumberRange(int min, int max, std::string name) : Name(std::move(name)), _nrMin(min), _nrMax(max) {
    if (min == max) throw std::invalid_argument("Minimum and maximum cannot be equal!");
}

// The method matters only for a number equal to an end: in 1 to 5, EqMinOnly takes 1 and 3 but not
// 5.
bool NumberRange::Verify(int nr, ComparisonMethod method) const {
    const bool isEnd = nr == _nrMin || nr == _nrMax;
    if (!isEnd) return _nrMin < nr && nr < _nrMax;
    switch (method) {
        case ComparisonMethod::EqMinOnly:
            return nr == _nrMin && _nrMin < _nrMax;
        case ComparisonMethod::EqMaxOnly:
            return nr == _nrMax && _nrMin < _nrMax;
        case ComparisonMethod::EqNone:
            return false;
        case ComparisonMethod::Eq:
            return _nrMin < _nrMax;
    }
    throw std::invalid_argument("Bad comparison method!");
}

std::vector<int> NumberRange::GetArray() const {
    const auto [low, high] = std::minmax(_nrMin, _nrMax);
    // Widened to 64 bits before subtracting, as the distance between far ends can exceed an int.
    // The range 3 to 7 gives 7 - 3 + 1 = 5 numbers.
    std::vector<int> numbers(static_cast<size_t>(int64_t(high) - low + 1));
    std::iota(numbers.begin(), numbers.end(), low);
    return numbers;
}

std::string NumberRange::ToText() const { return "[" + std::to_string(_nrMin) + "-" + std::to_string(_nrMax) + "]"; }

Randomizer::Randomizer(int min, int max) : _minimum(min), _maximum(max) { Reset(); }

void Randomizer::Reset() {
    _asked.clear();
    _numbersLeft = std::abs(_maximum - _minimum) + 1;
}

int Randomizer::RandomNr(int lowerBound, int upperBound) {
    // With bounds 1 and 3, a share of 0.2 gives 1.4 and so 1, while 0.5 gives 2. Only half a step
    // of the span rounds to either end.
    const float number = lowerBound + World::Get().random.Share() * (upperBound - lowerBound);
    return static_cast<int>(std::nearbyint(number));  // halves go to the even neighbour
}

int Randomizer::GetRandom() {
    if (_numbersLeft < 1)
        throw std::runtime_error(kExhausted + "(" + std::to_string(_minimum) + "," + std::to_string(_maximum) + ")");
    return GetRandom(false);
}

int Randomizer::GetRandom(bool dontCheck) {
    if (!dontCheck && _numbersLeft < 1) throw std::runtime_error(kExhausted);
    int number = RandomNr(_minimum, _maximum);
    // The count checked above leaves a number to be found, so the loop can end, but it needs more
    // redraws as the list fills.
    if (!dontCheck) {
        while (std::find(_asked.begin(), _asked.end(), number) != _asked.end()) number = RandomNr(_minimum, _maximum);
        _asked.push_back(number);
        --_numbersLeft;
    }
    return _lastNumber = number;
}

int Randomizer::GetSemi() {
    // Redrawing from a single number would never end, so the loop compares the ends first.
    int number = RandomNr(_minimum, _maximum);
    while (_minimum != _maximum && number == _lastNumber) number = RandomNr(_minimum, _maximum);
    return _lastNumber = number;
}

int Randomizer::NormalizeFloat(float initialValue, int decimals) {
    const std::string text = Engine::ToText(initialValue);
    const size_t point = text.find('.');
    std::string fraction = point == std::string::npos ? "0" : text.substr(point + 1);
    // This pads and cuts: with 3 decimals "5" becomes "500", with 1 decimal "567" becomes "5", so
    // digits are dropped, not rounded.
    fraction.resize(static_cast<size_t>(decimals), '0');
    return std::stoi(text.substr(0, point) + fraction);
}

}  // namespace Framework::Utility
