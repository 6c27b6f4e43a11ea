# Bakes content/ into the folder "baked" beside the programs whenever a file in it changed.
set(PIXELS_PER_SVG_UNIT 2 CACHE STRING "Sharpness of the baked pictures: 100 SVG units are one unit of the world")
set(BAKED_CACHE $ENV{HOME}/.cache/playroom CACHE PATH "Finished pictures and sounds, shared by all copies of this project")

pkg_check_modules(SOUND REQUIRED IMPORTED_TARGET fluidsynth libebur128 vorbisenc vorbis ogg)
file(GLOB BAKER_SOURCES CONFIGURE_DEPENDS tools/bake/*.cpp)
add_executable(bake ${BAKER_SOURCES})
target_link_libraries(bake PkgConfig::PLATFORM PkgConfig::SOUND nlohmann_json::nlohmann_json pthread
    flite_cmu_us_slt flite_cmu_us_rms flite_usenglish flite_cmulex flite)
# Without the paths of this copy the program is the same in all of them, and what it made counts for all.
target_link_options(bake PRIVATE -s)

file(GLOB_RECURSE CONTENT_FILES CONFIGURE_DEPENDS content/pictures/*.svg content/pictures/seen.json content/sounds/*.json content/fonts.json)
# A renamed picture keeps its date, but changes this list.
list(JOIN CONTENT_FILES "\n" names)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/content.files CONTENT "${names}" @ONLY)
add_custom_command(
    OUTPUT baked/content.json
    COMMAND bake ${CMAKE_SOURCE_DIR}/content ${CMAKE_BINARY_DIR}/baked ${PIXELS_PER_SVG_UNIT} ${BAKED_CACHE}
    DEPENDS bake ${CONTENT_FILES} ${CMAKE_BINARY_DIR}/content.files
    COMMENT "Baking pictures, sounds and fonts" VERBATIM)
add_custom_target(baked_content DEPENDS baked/content.json)
foreach(program playroom playroom_tests playroom_benchmarks)
    add_dependencies(${program} baked_content)
endforeach()
