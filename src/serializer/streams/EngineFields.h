#pragma once

namespace FastSerializer::EngineFields {

/// Registers the engine's own components. Their saved fields have small fixed numbers and stand in one table.
void Register();

}  // namespace FastSerializer::EngineFields
