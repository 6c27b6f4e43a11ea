#pragma once

namespace Services {

/// Asks the store for its own window in which grown-ups rate the app. The store decides whether anything is seen.
namespace RatingPopup {
void RequestRatingWindow();
}  // namespace RatingPopup

}  // namespace Services
