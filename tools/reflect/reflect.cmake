# add_tables(TARGET MODULE FOLDER): an object library with the tables of all headers below the folder.
function(add_tables target module folder)
    file(GLOB_RECURSE headers CONFIGURE_DEPENDS ${folder}/*.h)
    set(output ${CMAKE_BINARY_DIR}/tables/${target})
    set(sources)
    foreach(header ${headers})
        file(RELATIVE_PATH place ${folder} ${header})
        get_filename_component(place ${place} DIRECTORY)
        if(place STREQUAL "")
            set(place root)
        endif()
        string(REPLACE / _ place ${place})
        list(APPEND sources ${output}/${place}.cpp)
    endforeach()
    list(REMOVE_DUPLICATES sources)
    # A renamed or deleted header is no newer than the tables: the list itself is, since it is written when it changes.
    file(CONFIGURE OUTPUT ${output}.headers CONTENT "${headers}" @ONLY)
    add_custom_command(
        OUTPUT ${sources}
        COMMAND /usr/bin/python3 ${CMAKE_SOURCE_DIR}/tools/reflect/reflect.py ${output} ${module} ${folder} ${ARGN}
        DEPENDS ${headers} ${output}.headers ${CMAKE_SOURCE_DIR}/tools/reflect/reflect.py
        COMMENT "Reading the headers in ${folder}"
        VERBATIM)
    add_library(${target} OBJECT ${sources})
endfunction()
