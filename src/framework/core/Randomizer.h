#pragma once

#include <string>
#include <vector>

#include "framework/Namespaces.h"

namespace Framework::Utility {

/// A range of whole numbers. Its ends may stand in either order, but must differ.
class NumberRange {
public:
    /// Which ends belong to the range.
    enum class ComparisonMethod { EqMinOnly, EqMaxOnly, EqNone, Eq };

    NumberRange() = default;
    NumberRange(int min, int max, std::string name = "unnamed");

    std::string Name = "unnamed";
    int GetMinimum() const { return _nrMin; }
    int GetMaximum() const { return _nrMax; }
    bool Verify(int nr, ComparisonMethod method = ComparisonMethod::Eq) const;
    /// All numbers of the range, ascending.
    std::vector<int> GetArray() const;
    std::string ToText() const;

private:
    int _nrMin = 0, _nrMax = 1;
};

/// Draws whole numbers from a range, both ends included, without drawing one twice.
class Randomizer {
public:
    Randomizer(int min, int max);
    explicit Randomizer(const NumberRange& range) : Randomizer(range.GetMinimum(), range.GetMaximum()) {}

    int GetMinimum() const { return _minimum; }
    int GetMaximum() const { return _maximum; }
    /// How many numbers `GetRandom` can still draw: past that it fails until `Reset` is called.
    int GetNumbersLeft() const { return _numbersLeft; }
    int GetLastNumber() const { return _lastNumber; }

    /// A number that was not drawn since the last reset.
    int GetRandom();
    /// With `dontCheck` any number of the range; nothing is noted but the last number.
    int GetRandom(bool dontCheck);
    /// Any number but the last one drawn. From a range of a single number, that number.
    int GetSemi();
    void Reset();

    /// One draw from the range. The two ends come up half as often as the numbers between them.
    static int RandomNr(int lowerBound, int upperBound);
    /// The digits of the value as a whole number with so many of them after the point: 1.5 with 2 gives 150.
    static int NormalizeFloat(float initialValue, int decimals);

private:
    static constexpr int kNothingDrawn = -999999;

    int _minimum, _maximum, _numbersLeft;
    int _lastNumber = kNothingDrawn;
    std::vector<int> _asked;
};

}  // namespace Framework::Utility
