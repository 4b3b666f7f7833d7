/*
 * Defines the shared errors by which callers recognise a failure. They are told apart by `code`
 * alone, so each code must stay unique, while messages may repeat, as those of 152 and 102 do.
 */
#include "game/backend/http/service_result.h"

namespace Qov {

// What a `ServiceResult` takes when it is made as failed without an error.
const ServiceError ServiceError::DefaultError{"An exception occured.", 999};
const ServiceError ServiceError::ForbiddenError{"You are not authorized to call this action.", 998};
// 997 is passed over because `CustomMessage` uses it.
const ServiceError ServiceError::UserNotFound{"User with this id does not exist", 996};
const ServiceError ServiceError::UserFailedToCreate{"Failed to create User.", 995};
const ServiceError ServiceError::Canceled{"The request canceled successfully!", 994};
const ServiceError ServiceError::NotFound{"The specified resource was not found.", 990};
const ServiceError ServiceError::ValidationFormat{"Request object format is not true.", 901};
const ServiceError ServiceError::Validation{"One or more validation errors occurred.", 900};
const ServiceError ServiceError::IntergrationError{"Intergration Error.", 899};
// The last value is the `trackCode`.
const ServiceError ServiceError::VersionNotValid{"Please update game version.", 897, 1};
const ServiceError ServiceError::ServiceProvider{"Service Provider failed to return as expected.", 600};
// From here on the codes fit `ServiceErrorRegion::Key`. Promotion is region 2, so index 3 gives 3
// + 2 * 50 + 50 = 153; Mail counts on from 100 and User from 50.
const ServiceError ServiceError::InvalidPromotionCode{"Invalid promotion code", 153};
const ServiceError ServiceError::UserAlreadyClaimedPromotionReward{"User already claimed reward", 152};
const ServiceError ServiceError::PromotionIsNotActive{"Promotion is not active", 151};
const ServiceError ServiceError::InvalidMailAssigned{"Mail is unavailable for user", 103};
const ServiceError ServiceError::UserAlreadyClaimedMailReward{"User already claimed reward", 102};
const ServiceError ServiceError::MailIsNotActive{"Mail is not active", 101};
const ServiceError ServiceError::ItemNotReadyOnCloud{"Could not operation to item on cloud", 60};
const ServiceError ServiceError::AuthenticationCredentialIsNotCorrect{"Credential is not correct", 52};
const ServiceError ServiceError::UserIsBan{"User is ban", 51};

}  // namespace Qov
